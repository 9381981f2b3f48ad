#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/draw/Pixels.h"
#include "platform/draw/TextLayout.h"

namespace gems {

// The project's fonts, and behind them others that know the scripts of people's names.
class Fonts {
 public:
  using Face = uint16_t;

  static Fonts& Get();

  // Of the font if it has the character, else of another one that has it.
  Face FaceFor(Font font, uint32_t character);
  bool Has(Face face, uint32_t character) const;

  struct Shaped {
    uint32_t glyph;
    uint32_t character;   // index in the given text
    float x, y, advance;  // at size 1
  };
  enum class Spacing : uint8_t { Kerned, Even };
  // The text is in one face; the result is in the order from left to right. Says whether it reads from right
  // to left.
  bool Shape(Face face, std::span<const uint32_t> text, Spacing spacing, std::vector<Shaped>& result);

  struct Drawing {
    Pixels pixels;
    int left = 0, top = 0;  // of the first pixel: right of the origin, above the baseline
  };
  // All in pixels. `shift` moves the letter to the right by a part of a pixel.
  Drawing Draw(Face face, uint32_t glyph, float size, float shift, float outline, float blur);

  // Parts of the font size; all lines use those of the project's own fonts.
  static constexpr float kAscent = 1.027f, kDescent = 0.237f, kCapHeight = 0.731f;

 private:
  Fonts();
  ~Fonts();
  struct Library;
  std::unique_ptr<Library> _library;
};

}  // namespace gems

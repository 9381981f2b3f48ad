#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Math.h"
#include "platform/draw/Sprite.h"

namespace gems {

enum class Font : uint8_t { ExtraBold, Bold };  // numbers, titles, buttons; labels
enum class TextAlign : uint8_t { Left, Center, Right };
enum class TextAnchor : uint8_t {
  Top,
  Middle,
  Bottom
};  // Middle centres the capitals, which looks right on buttons

// Everything that decides where the letters go. Colours and effects are in TextPaint, so a fade costs no
// layout.
struct TextStyle {
  Font font = Font::ExtraBold;
  float size = 48;
  float minSize = 0;  // above 0: the text shrinks down to this size until it fits its room
  TextAlign align = TextAlign::Center;
  TextAnchor anchor = TextAnchor::Middle;
  bool wrap = false;
  bool cut = false;         // what doesn't fit ends with dots
  bool tags = true;         // off for text from other people, which is shown as it is
  bool evenDigits = false;  // all digits equally wide, so that a running counter doesn't tremble
  float letterSpacing = 0;  // canvas units
  float lineSpacing = 1;    // 1 is the font's own

  bool operator==(const TextStyle&) const = default;
};

// Text turned into positioned letters. The owner keeps it; setting the same again costs a comparison.
//
// Tags: <color=#RRGGBB>, <color=#RRGGBBAA> or a name, <size=40>, <size=80%>, <size=+10>, <b> (ExtraBold),
// <sprite name="gem">, <br>, and their closing forms. <i> and <u> are accepted and do nothing; what is no tag
// is text.
class TextLayout {
 public:
  // Lays out inside a room of the given size; a width of 0 means unlimited. Says whether anything changed.
  bool Set(std::string_view text, const TextStyle& style, Vec2 room);

  const std::string& text() const { return _text; }
  const TextStyle& style() const { return _style; }
  Vec2 room() const { return _room; }
  // What the letters take up, line height included.
  Vec2 size() const { return _size; }
  float fontSize() const { return _fontSize; }  // after shrinking
  int lineCount() const { return static_cast<int>(_lines.size()); }
  // Characters and inline pictures; tags don't count.
  int characterCount() const { return static_cast<int>(_characters.size()); }
  // Whether something was cut off or sticks out.
  bool overflows() const { return _overflows; }
  // Relative to the upper left corner of the room, so y is negative inside it.
  Rect CharacterRect(int index) const { return _characters[index]; }

 private:
  friend class Painter;
  friend class TextComposer;

  static constexpr uint32_t kNoColor = 0;  // as packed RGBA: the paint's own colour
  struct Glyph {
    Vec2 at;            // on the baseline, relative to the upper left corner of the room
    float size;         // canvas units
    uint32_t id;        // in its font
    uint32_t color;     // set by a tag
    int32_t character;  // which one it belongs to
    uint16_t line;
    uint16_t face;  // see Fonts.h
  };
  struct Picture {
    Sprite sprite;
    Rect rect;
    int32_t character;
  };
  struct Line {
    float baseline, left, width, capHeight;
  };

  std::string _text;
  TextStyle _style;
  Vec2 _room, _size;
  float _fontSize = 0;
  bool _overflows = false;
  std::vector<Glyph> _glyphs;
  std::vector<Picture> _pictures;
  std::vector<Line> _lines;
  std::vector<Rect> _characters;

  // The painter's notes: where the letters lie in the atlas and in the room, for one scale and one effect.
  struct Drawn {
    float scale = 0, outline = 0, blur = 0;
    uint64_t painter = 0;
    struct Letter {
      uint64_t slot;
      Rect rect;
    };
    std::vector<Letter> letters;
  };
  mutable std::vector<Drawn> _drawn;
};

// The width of one line of text before anybody shows it; tags count as in a layout.
float TextWidth(std::string_view text, const TextStyle& style);
// What <sprite name="..."> shows. Names that nobody registered are looked up as art/<name>.
void RegisterInlinePicture(std::string name, Sprite sprite);

}  // namespace gems

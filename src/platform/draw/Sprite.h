#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/base/Math.h"
#include "platform/draw/Pixels.h"

namespace gems {

// A picture of the game. It costs next to nothing until it is drawn: the painter turns it into pixels at the
// size at which it is shown, so it is sharp on any screen. Copies are cheap and mean the same picture.
class Sprite {
 public:
  Sprite() = default;

  // The picture at a resource path without its ending, such as "art/gem-m" (an .svg, .png or .jpg). Asking
  // again gives the same picture. A missing one is logged once and reads as none.
  static Sprite Load(std::string_view path);
  // A picture that came from elsewhere: an encoded bitmap or SVG, or plain pixels. None when it can't be
  // read.
  static Sprite FromBytes(std::string bytes);
  static Sprite FromPixels(Pixels pixels);

  explicit operator bool() const { return _picture != nullptr; }
  bool operator==(const Sprite&) const = default;

  // In canvas units, as drawn by its artist; zero for none.
  Vec2 size() const;
  const std::string& path() const;

  // From 0 to 1; `at` runs from (0, 0) in the lower left corner to (1, 1). For touches that should miss the
  // holes.
  float AlphaAt(Vec2 at) const;

  struct Picture;
  const Picture* picture() const { return _picture.get(); }

 private:
  explicit Sprite(std::shared_ptr<const Picture> picture) : _picture(std::move(picture)) {}

  std::shared_ptr<const Picture> _picture;
};

}  // namespace gems

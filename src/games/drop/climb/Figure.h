#pragma once

#include "platform/canvas/Image.h"

namespace gems {

// Puts somebody together from parts that are all drawn on one canvas, flying to the right. Points count from
// its upper left corner.
class Figure {
 public:
  // Held at its middle.
  Figure(Node& parent, Vec2 canvas, Vec2 middle, float scale, float degrees = 0);

  Image& Add(std::string_view path, Vec2 pivot) const;
  Image& Add(std::string_view path) const { return Add(path, _middle); }

 private:
  Place Around(Vec2 point) const;

  Vec2 _canvas, _middle;
  Ref<Node> _body;
};

}  // namespace gems

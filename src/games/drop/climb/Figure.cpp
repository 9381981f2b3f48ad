/*
 * Lays parts of one canvas size over each other, each with its own point to turn about.
 */
#include "games/drop/climb/Figure.h"

namespace gems {

// Around reads _canvas, so that member must stay declared before _body.
Figure::Figure(Node& parent, Vec2 canvas, Vec2 middle, float scale, float degrees)
    : _canvas(canvas), _middle(middle), _body(parent.AddChild("Body", Around(middle))) {
  _body->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  _body->SetScale(scale);
  _body->SetRotation(degrees);
}

Place Figure::Around(Vec2 point) const {
  // Anchor and pivot are the same share of the canvas, so a part covers its parent exactly without
  // an offset. On 200 by 100, the point (50, 20) gives (0.25, 0.8), as y here counts from below.
  const Vec2 pivot{point.x / _canvas.x, 1 - point.y / _canvas.y};
  return {.anchor = pivot, .at = {}, .size = _canvas, .pivot = pivot};
}

Image& Figure::Add(std::string_view path, Vec2 pivot) const {
  auto& part = _body->AddChild("Part", Around(pivot)).Add<Image>(path);
  part.touchable = false;
  return part;
}

}  // namespace gems

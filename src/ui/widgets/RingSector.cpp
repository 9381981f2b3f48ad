#include "ui/widgets/RingSector.h"

#include <algorithm>
#include <cmath>

#include "platform/draw/Painter.h"

namespace gems {
namespace {

constexpr float kDegreesPerPiece = 6;

}  // namespace

void RingSector::SetShape(const Shape& shape) {
  _shape = shape;
  _outline.clear();
  // Half of the line around it lies outside of the outline.
  const float inset = shape.gap + shape.corner / 2;
  const float span = shape.endAngle - shape.startAngle;
  const int pieces = std::max(1, static_cast<int>(std::ceil(span / kDegreesPerPiece)));
  const auto addArc = [&](float radius, bool isBackwards) {
    const float trimmed = std::min(inset / std::max(radius, 1.0f) * kRadToDeg, span / 2);
    for (int i = 0; i <= pieces; ++i) {
      const float share = static_cast<float>(isBackwards ? pieces - i : i) / static_cast<float>(pieces);
      const float angle = Lerp(shape.startAngle + trimmed, shape.endAngle - trimmed, share) * kDegToRad;
      _outline.push_back(Vec2{std::sin(angle), std::cos(angle)} * radius);
    }
  };
  addArc(std::max(shape.outerRadius - inset, 0.0f), false);
  addArc(std::max(shape.innerRadius + inset, 0.0f), true);
}

void RingSector::Draw(Painter& painter, const Rect& rect) {
  if (_outline.empty()) return;
  const Vec2 middle = rect.center();
  std::vector<MeshPoint> points;
  std::vector<Vec2> edge;
  const Color outer = Mix(Color::Black(), Color::White(), _shape.dusk);
  for (size_t i = 0; i < _outline.size(); ++i) {
    points.push_back({middle + _outline[i], i < _outline.size() / 2 ? outer : Color::White(), {}});
    edge.push_back(middle + _outline[i]);
  }
  std::vector<uint16_t> triangles;
  const int last = static_cast<int>(_outline.size()) - 1;
  for (int i = 0; i < last / 2; ++i) {
    for (const int corner : {i, i + 1, last - i, i + 1, last - i - 1, last - i}) {
      triangles.push_back(static_cast<uint16_t>(corner));
    }
  }
  painter.Mesh({}, points, triangles);
  painter.Line(edge, _shape.corner, Color::White(), Color::White(), true);
}

}  // namespace gems

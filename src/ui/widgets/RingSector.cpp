#include "ui/widgets/RingSector.h"

#include <algorithm>
#include <cmath>

#include "platform/draw/Painter.h"

namespace gems {
namespace {

constexpr float kDegreesPerPiece = 6, kSoftEdge = 1;
constexpr int kCornerSteps = 3;

}  // namespace

// From the start to the end, around both corners. All points lie half a rounding inside of the edge.
std::vector<RingSector::EdgePoint> RingSector::Arc(float radius, float outwards) const {
  const float span = _shape.endAngle - _shape.startAngle;
  const float trimmed = std::min(Inset() / std::max(radius, 1.0f) * kRadToDeg, span / 2);
  const int pieces = std::max(1, static_cast<int>(std::ceil(span / kDegreesPerPiece)));
  std::vector<EdgePoint> arc;
  for (int i = -kCornerSteps; i <= pieces + kCornerSteps; ++i) {
    const float share = Clamp01(static_cast<float>(i) / static_cast<float>(pieces));
    const float angle = Lerp(_shape.startAngle + trimmed, _shape.endAngle - trimmed, share) * kDegToRad;
    const Vec2 away{std::sin(angle), std::cos(angle)}, along{std::cos(angle), -std::sin(angle)};
    // Steps around a corner, to the side of the sector.
    const int turned = i < 0 ? i : std::max(i - pieces, 0);
    const float turn = static_cast<float>(turned) / kCornerSteps * kPi / 2;
    arc.push_back({away * radius, away * (outwards * std::cos(turn)) + along * std::sin(turn)});
  }
  return arc;
}

void RingSector::SetShape(const Shape& shape) {
  _shape = shape;
  _outer = Arc(std::max(shape.outerRadius - Inset(), 0.0f), 1);
  _inner = Arc(std::max(shape.innerRadius + Inset(), 0.0f), -1);
}

void RingSector::Draw(Painter& painter, const Rect& rect) {
  std::vector<MeshPoint> points;
  const auto add = [&, middle = rect.center()](const EdgePoint& edge, Color color) {
    const Vec2 at = middle + edge.at + edge.normal * ((_shape.corner - kSoftEdge) / 2);
    points.push_back({at, color, {}});
    points.push_back({at + edge.normal * kSoftEdge, color.WithAlpha(0), {}});
  };
  const Color outer = Mix(Color::Black(), Color::White(), _shape.dusk);
  for (size_t i = 0; i < _outer.size(); ++i) {
    add(_outer[i], outer);
    add(_inner[i], Color::White());
  }
  // Of each four points the first and the third belong to the face, the others to its soft edge.
  std::vector<uint16_t> triangles;
  const auto quad = [&triangles](int a, int b, int c, int d) {
    for (const int corner : {a, b, c, a, c, d}) triangles.push_back(static_cast<uint16_t>(corner));
  };
  const int last = static_cast<int>(points.size()) - 4;
  for (int i = 0; i < last; i += 4) {
    quad(i, i + 4, i + 6, i + 2);
    quad(i + 1, i + 5, i + 4, i);
    quad(i + 2, i + 6, i + 7, i + 3);
  }
  for (const int side : {0, last}) quad(side + 1, side, side + 2, side + 3);
  painter.Mesh({}, points, triangles);
}

}  // namespace gems

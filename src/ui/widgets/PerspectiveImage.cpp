#include "ui/widgets/PerspectiveImage.h"

#include <vector>

namespace gems {

// ---------------------------------------------------------------- the transform

namespace {

constexpr float kEpsilon = 1e-6f;

}  // namespace

std::optional<ProjectiveTransform> ProjectiveTransform::CreateUnitSquareToQuad(Vec2 p0, Vec2 p1, Vec2 p2,
                                                                               Vec2 p3) {
  const Vec2 sum = p0 - p1 + p2 - p3;
  if (std::abs(sum.x) < kEpsilon && std::abs(sum.y) < kEpsilon)
    return ProjectiveTransform{p1.x - p0.x, p3.x - p0.x, p0.x, p1.y - p0.y, p3.y - p0.y, p0.y};

  const Vec2 d1 = p1 - p2, d2 = p3 - p2;
  const float determinant = Cross(d1, d2);
  if (std::abs(determinant) < kEpsilon) return {};
  const float g = Cross(sum, d2) / determinant, h = Cross(d1, sum) / determinant;
  return ProjectiveTransform{p1.x - p0.x + g * p1.x,
                             p3.x - p0.x + h * p3.x,
                             p0.x,
                             p1.y - p0.y + g * p1.y,
                             p3.y - p0.y + h * p3.y,
                             p0.y,
                             g,
                             h,
                             1};
}

std::optional<Vec2> ProjectiveTransform::MultiplyPoint(Vec2 p) const {
  const float w = m20 * p.x + m21 * p.y + m22;
  if (std::abs(w) < kEpsilon) return {};
  return Vec2{m00 * p.x + m01 * p.y + m02, m10 * p.x + m11 * p.y + m12} / w;
}

std::optional<ProjectiveTransform> ProjectiveTransform::Inverse() const {
  const float a = m11 * m22 - m12 * m21, b = m12 * m20 - m10 * m22, c = m10 * m21 - m11 * m20;
  const float determinant = m00 * a + m01 * b + m02 * c;
  if (std::abs(determinant) < kEpsilon) return {};
  const float k = 1 / determinant;
  return ProjectiveTransform{a * k, (m02 * m21 - m01 * m22) * k, (m01 * m12 - m02 * m11) * k,
                             b * k, (m00 * m22 - m02 * m20) * k, (m02 * m10 - m00 * m12) * k,
                             c * k, (m01 * m20 - m00 * m21) * k, (m00 * m11 - m01 * m10) * k};
}

// ---------------------------------------------------------------- the picture

void PerspectiveImage::ResetPerspective() {
  bottomLeft = {0, 0}, topLeft = {0, 1}, topRight = {1, 1}, bottomRight = {1, 0};
}

Vec2 PerspectiveImage::Map(Vec2 point) const {
  if (const auto perspective = Perspective()) {
    if (const auto seen = perspective->MultiplyPoint(point)) return *seen;
  }
  return Lerp(Lerp(bottomLeft, bottomRight, point.x), Lerp(topLeft, topRight, point.x), point.y);
}

namespace {

// Where the lines of a mesh cross one side: a share of the rectangle, and the picture's share that belongs
// there.
struct Cut {
  float at, uv;
};

// `before` and `after` are the borders at both ends.
std::vector<Cut> CutsAlong(float length, float pictureLength, float before, float after, float borderScale,
                           int subdivisions) {
  std::vector<Cut> ends{{0, 0}};
  if (before > 0) ends.push_back({before * borderScale / length, before / pictureLength});
  if (after > 0) ends.push_back({1 - after * borderScale / length, 1 - after / pictureLength});
  ends.push_back({1, 1});

  std::vector<Cut> cuts{ends.front()};
  for (size_t i = 1; i < ends.size(); ++i) {
    for (int step = 1; step <= subdivisions; ++step) {
      const float share = static_cast<float>(step) / static_cast<float>(subdivisions);
      cuts.push_back({Lerp(ends[i - 1].at, ends[i].at, share), Lerp(ends[i - 1].uv, ends[i].uv, share)});
    }
  }
  return cuts;
}

}  // namespace

void PerspectiveImage::Draw(Painter& painter, const Rect& rect) {
  const Vec2 size = rect.size(), picture = Shown().size();
  if (!Shown() || size.x <= 0 || size.y <= 0) return;
  const int steps = std::clamp(subdivisions, 1, 24);
  const auto columns = CutsAlong(size.x, picture.x, borders.left, borders.right, borderScale, steps);
  const auto rows = CutsAlong(size.y, picture.y, borders.bottom, borders.top, borderScale, steps);

  std::vector<MeshPoint> points;
  std::vector<uint16_t> indices;
  for (const Cut& row : rows) {
    for (const Cut& column : columns) {
      const Color above = Mix(corners.topLeft, corners.topRight, column.at);
      const Color below = Mix(corners.bottomLeft, corners.bottomRight, column.at);
      points.push_back({.at = rect.min + size * Map({column.at, row.at}),
                        .color = Mix(below, above, row.at),
                        .uv = {flipX ? 1 - column.uv : column.uv, flipY ? 1 - row.uv : row.uv}});
    }
  }
  const size_t width = columns.size();
  for (size_t i = 0; i + width < points.size(); ++i) {
    if (i % width == width - 1) continue;
    for (const size_t corner : {i, i + 1, i + width, i + 1, i + width + 1, i + width})
      indices.push_back(static_cast<uint16_t>(corner));
  }
  painter.Mesh(Shown(), points, indices);
}

bool PerspectiveImage::IsHit(Vec2 at) const {
  if (!correctRaycast) return Image::IsHit(at);
  const Rect rect = node().LocalRect();
  const auto perspective = Perspective();
  const auto inverse = perspective ? perspective->Inverse() : std::nullopt;
  const auto flat = inverse ? inverse->MultiplyPoint((at - rect.min) / rect.size()) : std::nullopt;
  constexpr float kTolerance = 1e-4f;
  if (!flat || !Rect{{0, 0}, {1, 1}}.Inset(-kTolerance).Contains(*flat)) return false;
  return Image::IsHit(rect.min + rect.size() * Vec2{Clamp01(flat->x), Clamp01(flat->y)});
}

}  // namespace gems

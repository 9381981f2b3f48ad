/*
 * Draws the trail as triangle meshes that are built anew in Draw. The curve from foot to head is
 * sampled into a Way, and DrawGlow and DrawLine both turn that one array into rows of points,
 * which DrawRows joins into a mesh. The glow and a wide, faint line are added as light first, and
 * the narrow solid line is then painted over them. With onBothSides the same is done again,
 * mirrored about the head.
 */
#include "games/drop/flight/FlightTrail.h"

#include <array>
#include <span>

#include "platform/draw/Painter.h"

namespace gems {
namespace {

// The steps need one point more than their number, 33. A mesh has at most 4 points for each, so
// 132 in all, which fits the 16-bit indices.
constexpr int kSteps = 32;
using Way = std::array<Vec2, kSteps + 1>;

// From 0 over the middle to 1.
float Between(float start, float middle, float end, float t) {
  return t < 0.5f ? Lerp(start, middle, t * 2) : Lerp(middle, end, t * 2 - 1);
}

// The direction across the way, from the neighbours on both sides of the point. At the ends the
// index is clamped, so point 0 is judged by points 0 and 1.
Vec2 Aside(const Way& way, int i) {
  const Vec2 along = way[std::min(i + 1, kSteps)] - way[std::max(i - 1, 0)];
  return Vec2{-along.y, along.x}.Normalized();
}

// A mesh of rows across the way; every row has as many points.
template <size_t Count>
void DrawRows(Painter& painter, const auto& row) {
  std::vector<MeshPoint> points;
  std::vector<uint16_t> indices;
  for (int i = 0; i <= kSteps; ++i) {
    const std::array<MeshPoint, Count> added = row(i);
    points.insert(points.end(), added.begin(), added.end());
    if (i == 0) continue;
    for (size_t k = 0; k + 1 < Count; ++k) {
      // Two triangles join this row to the one before. With four points a row, i = 1 and k = 0
      // there are 8 points, so now is 4 and before is 0, which gives 0 1 4 and 4 1 5.
      const size_t now = points.size() - Count + k, before = now - Count;
      for (const size_t corner : {before, before + 1, now, now, before + 1, now + 1}) {
        indices.push_back(static_cast<uint16_t>(corner));
      }
    }
  }
  painter.Mesh({}, points, indices);
}

// Its edges are soft, and it fades towards its foot.
void DrawLine(Painter& painter, const Way& way, float width, float softness, float strength) {
  DrawRows<4>(painter, [&](int i) {
    const float along = static_cast<float>(i) / kSteps;
    const Color light = Color::White().WithAlpha(strength * Between(0, 0.75f, 1, along));
    const Vec2 at = way[i], aside = Aside(way, i);
    const Vec2 inner = aside * (width / 2), outer = aside * (width / 2 + softness);
    return std::array<MeshPoint, 4>{{{at + outer, light.WithAlpha(0)},
                                     {at + inner, light},
                                     {at - inner, light},
                                     {at - outer, light.WithAlpha(0)}}};
  });
}

void DrawGlow(Painter& painter, const Way& way, float base, bool endsAtHead) {
  DrawRows<3>(painter, [&](int i) {
    const float along = static_cast<float>(i) / kSteps;
    // Where the way ends, no edge may be seen.
    const float mask = endsAtHead ? std::min(along * 1.4f, (1 - along) * 4) : along;
    // The mask and along both dim the foot. At along = 0.9 with endsAtHead the mask is min(1.26,
    // 0.4) = 0.4, so the alpha is 0.46 * 0.4 * 0.9, about 0.17.
    const Color light = Color::White().WithAlpha(0.46f * Clamp01(mask) * along);
    const Vec2 at = way[i];
    return std::array<MeshPoint, 3>{{{at, light},
                                     {{at.x, Lerp(base, at.y, 0.5f)}, light.WithAlpha(light.a * 0.4f)},
                                     {{at.x, base}, light.WithAlpha(0)}}};
  });
}

}  // namespace

void FlightTrail::Draw(Painter& painter, const Rect& /*rect*/) {
  for (const float side : {1.0f, -1.0f}) {
    if (side < 0 && !onBothSides) return;
    Way way;
    for (int i = 0; i <= kSteps; ++i) {
      const float t = static_cast<float>(i) / kSteps;
      // Across it moves evenly, upwards with the square of t: halfway along it has risen only a
      // quarter. A side of -1 mirrors the foot about head.x.
      way[i] = {head.x + side * (foot.x - head.x) * (1 - t), Lerp(foot.y, head.y, t * t)};
    }
    painter.additive = true;
    DrawGlow(painter, way, foot.y, !onBothSides);
    DrawLine(painter, way, 2, 24, 0.3f);
    painter.additive = false;
    DrawLine(painter, way, 6, 2, 1);
  }
}

}  // namespace gems

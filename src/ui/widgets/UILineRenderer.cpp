/*
 * Draws a curve through the given points and, if wanted, a two-coloured area between it and a
 * level. Draw smooths the points once and uses the result for both, the area first so that the
 * line lies on top.
 */
#include "ui/widgets/UILineRenderer.h"

#include "platform/draw/Painter.h"

namespace gems {

// Halfway it gives 9/16 of p1 and p2 each, less 1/16 of p0 and p3.
Vec2 UILineRenderer::CatmullRom(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, float t) {
  return 0.5f * (2 * p1 + (p2 - p0) * t + (2 * p0 - 5 * p1 + 4 * p2 - p3) * (t * t) +
                 (3 * p1 - p0 - 3 * p2 + p3) * (t * t * t));
}

std::vector<Vec2> UILineRenderer::InterpolatePoints(const std::vector<Vec2>& points, int smoothness) {
  std::vector<Vec2> line;
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    // The first and last pieces lack a neighbour and use their own end point twice.
    const Vec2 before = points[i > 0 ? i - 1 : 0], after = points[std::min(i + 2, points.size() - 1)];
    for (int step = 0; step < smoothness; ++step) {
      const float t = static_cast<float>(step) / static_cast<float>(smoothness);
      line.push_back(CatmullRom(before, points[i], points[i + 1], after, t));
    }
  }
  // Each piece leaves out its end, so 3 points at smoothness 10 give 21.
  if (!points.empty()) line.push_back(points.back());
  return line;
}

void UILineRenderer::Draw(Painter& painter, const Rect& /*rect*/) {
  if (points.size() < 2) return;
  const std::vector<Vec2> line = InterpolatePoints(points, lineSmoothness);
  if (fillArea) {
    constexpr size_t kStrip = 10000;  // a mesh has no more corners than 16 bits can count
    // Strips share one point, so no gap shows. Even with a crossing in each gap, 20001 points make
    // 40002 corners.
    for (size_t first = 0; first + 1 < line.size(); first += kStrip)
      DrawFilledArea(painter, std::span(line).subspan(first, std::min(kStrip + 1, line.size() - first)));
  }
  painter.Line(line, lineThickness, lineColor);
}

void UILineRenderer::DrawFilledArea(Painter& painter, std::span<const Vec2> line) const {
  std::vector<MeshPoint> corners;
  std::vector<uint16_t> indices;
  const auto add = [&](Vec2 at) {
    corners.push_back({.at = at, .color = fillColor});
    corners.push_back({.at = {at.x, fillBaseY}, .color = bottomFillColor});
    if (corners.size() < 4) return;
    const auto last = static_cast<uint16_t>(corners.size() - 1);
    for (int corner : {3, 2, 0, 3, 0, 1}) indices.push_back(static_cast<uint16_t>(last - corner));
  };
  for (size_t i = 0; i < line.size(); ++i) {
    // Where the line crosses the level, a point is put in between; without it the two triangles
    // would overlap. From -1 to 3 across level 0, t is 0.25.
    if (i > 0 && (line[i - 1].y >= fillBaseY) != (line[i].y >= fillBaseY)) {
      const float t = (fillBaseY - line[i - 1].y) / (line[i].y - line[i - 1].y);
      add(Lerp(line[i - 1], line[i], t));
    }
    add(line[i]);
  }
  painter.Mesh({}, corners, indices);
}

}  // namespace gems

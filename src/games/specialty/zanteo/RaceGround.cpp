/*
 * Draws the moving marks of the ground and the checkered lines at start and finish. Nothing here
 * moves by itself: the marks are drawn from how far the ground has passed.
 */
#include "games/specialty/zanteo/RaceGround.h"

#include "platform/draw/Painter.h"
#include "ui/theme/Blocks.h"

namespace gems {

void PassingMarks::Draw(Painter& painter, const Rect& rect) {
  const float begin = isVertical ? rect.min.y : rect.min.x, end = isVertical ? rect.max.y : rect.max.x;
  const float shift = first - passed * speed, seen = length * Lerp(1.0f, grows, haste);
  // Begins with the last bar at or before the edge, so one that is half gone is still drawn. With
  // first 30, spacing 140 and 200 passed, the shift is -170 and the bars begin at -30, 110 and so
  // on. The spacing must be above 0.
  for (float at = begin + shift - std::ceil(shift / spacing) * spacing; at < end; at += spacing) {
    const float from = std::max(at, begin), to = std::min(at + seen, end);
    if (to <= from) continue;
    const Vec2 lower{isVertical ? rect.min.x : from, isVertical ? from : rect.min.y};
    const Vec2 upper{isVertical ? rect.max.x : to, isVertical ? to : rect.max.y};
    painter.Box({lower, upper}, 4, Color::White());
  }
}

void Checkers::Draw(Painter& painter, const Rect& rect) {
  const Vec2 field = rect.size() / Vec2{static_cast<float>(_columns), static_cast<float>(_rows)};
  for (int i = 0; i < _columns * _rows; ++i) {
    const int column = i % _columns, row = i / _columns;
    // Only fields with an odd sum are painted, so the corner at rect.min stays dark.
    if ((column + row) % 2 == 0) continue;
    const Vec2 corner{static_cast<float>(column), static_cast<float>(row)};
    painter.Box(Rect::FromSize(rect.min + corner * field, field), 0, Color::White().WithAlpha(0.9f));
  }
}

Node& AddLine(Node& mark, int columns, int rows) {
  Node& line = mark.AddChild("Line", Stretch{});
  Dress(line, 0, [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.75f)}}; });
  line.AddChild("Checkers", Stretch{}).Add<Checkers>(columns, rows);
  return line;
}

PassingMarks& AddMarks(Node& node, float length, float spacing, float first, float white) {
  auto& marks = node.Add<PassingMarks>();
  marks.length = length;
  marks.spacing = spacing;
  marks.first = first;
  marks.color.a = white;
  return marks;
}

}  // namespace gems

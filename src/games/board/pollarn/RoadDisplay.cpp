/*
 * Shows progress along a road as an upright bar: AddRoadDisplay builds the bar, and Show slides
 * the head and stretches the filled way to the same height.
 */
#include "games/board/pollarn/RoadDisplay.h"

#include <algorithm>

#include "ui/theme/Blocks.h"

namespace gems {

void RoadDisplay::Show(int lane, int laneCount) {
  // On the first lane she has visibly begun, and the others end at the top.
  const float passed =
      lane < 0 ? 0 : std::clamp(static_cast<float>(lane), 0.5f, static_cast<float>(laneCount));
  // With 20 lanes and a bar of 400, lane 5 gives 100, lane 0 counts as half a lane and gives 10,
  // and -1 gives 0. The lane count must be at least 1, for the division and for the clamp.
  const float height = node().Height() * passed / static_cast<float>(laneCount);
  // A move still under way would pull against the new one.
  KillTweens(*head);
  KillTweens(*way);
  Tween::MoveY(head, height, 0.3s, Ease::OutCubic);
  // Never shorter than it is wide, so that its round ends keep their shape.
  Tween::Size(way, {way->Width(), std::max(way->Width(), height)}, 0.3s, Ease::OutCubic);
}

RoadDisplay& AddRoadDisplay(Node& parent, const Place& place) {
  constexpr float kInset = 8, kSquare = 12;
  Node& node = AddBody(parent, "RoadDisplay", place, place.size.x / 2, Bodies::Well);
  auto& display = node.Add<RoadDisplay>();
  for (int i = 0; i < 4; ++i) {
    // Starting at i % 2 and skipping every second column gives the chequered finish: two squares,
    // one, two, one.
    for (int j = i % 2; j < 3; j += 2) {
      const Vec2 at{static_cast<float>(j - 1) * kSquare, -kInset - 4 - static_cast<float>(i) * kSquare};
      AddBody(node, "Square", Place::Top(at, {kSquare, kSquare}), 2,
              [](const Mood& mood) { return Panel::Layers{{.fill = mood.ink.WithAlpha(0.85f)}}; });
    }
  }
  Node& way = AddBody(node, "Way", {}, 18, Bodies::Bar);
  way.SetPlace(Place::Bottom({0, kInset}, {place.size.x - 2 * kInset, 0}));
  display.way = way;

  display.head = node.AddChild("Head", Place::Bottom({}, {}));
  // With its pivot in the middle, the head is centred on the height that Show gives it.
  display.head->SetPivot({0.5f, 0.5f});
  Glow(*display.head, Place::Center({}, {140, 140}), MoodOf(node).light.WithAlpha(0.6f));
  AddBody(*display.head, "Ring", Place::Center({}, {93, 93}), Panel::kPill, [](const Mood& mood) {
    return Panel::Layers{{.fill = Mix(mood.body, mood.raised, 0.6f)}, Bodies::Rim(mood.light, 1, 1, 5)};
  });
  display.chickenIconImage = Picture(*display.head, Place::Center({}, {82, 82}), "art/paths/hen-snow-icon");
  return display;
}

}  // namespace gems

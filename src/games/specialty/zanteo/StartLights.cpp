/*
 * Builds a box of lamps and runs the countdown on it. AddStartLights fills `lamps` from left to
 * right and leaves the box hidden; CountDown shows it, lights the lamps in that order and hides it
 * again, so it can run before each race.
 */
#include "games/specialty/zanteo/StartLights.h"

#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {

Task<> StartLights::CountDown(Seconds time, CancellationToken stopped) {
  // One step more than there are lamps, so that the last one is seen too: 2 s with three lamps
  // light them at 0.5, 1 and 1.5 s, and the box goes at 2 s.
  const Seconds step = time / static_cast<float>(lamps.size() + 1);
  for (const auto& lamp : lamps) lamp->color.a = 0;
  node().SetActive(true);
  Tween::Scale(node(), 1, Pace::Enter, Ease::OutBack).From(0.6f);
  // The box must not stay when the countdown is broken off; by then the node itself may be gone.
  stopped.OnCancelled([lights = Ref<Node>(node())] {
    if (lights) lights->SetActive(false);
  });
  for (const auto& lamp : lamps) {
    co_await Delay(step, stopped);
    Tween::Fade(lamp, 1, Pace::Press);
    FeedbackManager::Provider().Feed(Audio::Get().Clip("RaceLight"), {.volume = HeardAt(0.4f)});
  }
  co_await Delay(step, stopped);
  node().SetActive(false);
}

StartLights& AddStartLights(Node& parent, const Place& place) {
  Node& box = AddBody(parent, "StartLights", place, 50, Bodies::Card);
  auto& lights = box.Add<StartLights>();
  const float lamp = place.size.y * 0.66f, step = place.size.x / 3;
  for (int i = -1; i <= 1; ++i) {
    const Place at = Place::Center({step * 0.92f * static_cast<float>(i), 0}, {lamp, lamp});
    // The socket lies below the lamp and is what one sees while the lamp's alpha is 0.
    AddBody(box, "Socket", at, Panel::kPill, Bodies::Well);
    Node& light = AddBody(box, "Lamp", at, Panel::kPill, [](const Mood& mood) {
      return Panel::Layers{Bodies::Shine(mood.light.WithAlpha(0.7f), 0, 40, 0),
                           {.fill = {Color::White(), mood.light}}};
    });
    lights.lamps.emplace_back(light.Get<Panel>());
  }
  box.SetActive(false);
  return lights;
}

}  // namespace gems

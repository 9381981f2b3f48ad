/*
 * Points along all active runners until the player has placed a bet, then suggests a second one
 * and ends with a tap on any of them.
 */
#include "games/specialty/zanteo/ChickenRaceBetTutorial.h"

#include "shell/config/LocalizationUtils.h"

namespace gems {

Routine ChickenRaceBetTutorial::Play() {
  std::vector<Ref<Node>> runners;
  for (const auto& bet : _menu->betButtons) {
    if (bet->node().active()) runners.emplace_back(bet->node());
  }
  // At least one bet button must be active here, as front() of an empty vector is undefined.
  Node& first = *runners.front();
  const ZanteoManager& track = *_menu->machine;
  const WordsPlace ahead{track.isVertical ? WordsPlace::Above : WordsPlace::Right, track.startLine};
  const auto write = [&](std::string_view key) { Write(Localized(key), ahead); };

  Highlight(runners);
  write("LUMBRIX.TUTORIAL_FAVOURITE");
  const float way = runners.back()->RectIn(first).center().x - first.LocalRect().center().x;
  PointAt(first, PointerArgs::Along({0, -first.Height() / 2}, {way, 0}, first));
  co_yield Until([this] { return _menu->TotalBet() > 0; });
  write("LUMBRIX.TUTORIAL_SECOND");
  co_yield AnyTapped(runners);
}

}  // namespace gems

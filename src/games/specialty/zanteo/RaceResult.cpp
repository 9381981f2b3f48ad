/*
 * Fills the result plate with the winner and the player's gain or loss, and pops it up; it is
 * built hidden.
 */
#include "games/specialty/zanteo/RaceResult.h"

#include <cstdlib>

#include "foundation/util/StringUtils.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {

void RaceResult::Show(int winner, int64_t gems) {
  winnerImage->Show(winner);
  winnerImage->PlayResult(true);
  // A gain of 0 counts as a loss. The text has its own wording for that, so the sign is dropped.
  rewardText->SetText(gems > 0 ? LocalizationUtils::Gems(gems)
                               : Localized("LUMBRIX.LOSE", StringUtils::ToDotNumber(std::abs(gems))));
  SetTone(*rewardText, gems > 0 ? Tone::Warm : Tone::Dim);
  node().SetActive(true);
  Tween::Scale(node(), 1, Pace::Enter, Ease::OutBack).From(0.7f);
}

RaceResult& AddRaceResult(Node& screen, const Place& place, const ProfileLook& look) {
  const auto [width, height] = place.size;
  Node& plate = AddBody(screen, "Result", place, 60, Bodies::Popup);
  auto& result = plate.Add<RaceResult>();
  result.winnerImage = AddProfile(plate, look, {height * 0.55f - width / 2, 0}, 1.1f);
  result.rewardText =
      Label(plate, Place::Right({-36, 0}, {width - height - 60, height}), "", Type::Row.Sized(60));
  plate.SetActive(false);
  return result;
}

}  // namespace gems

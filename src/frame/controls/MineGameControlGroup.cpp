#include "frame/controls/MineGameControlGroup.h"

#include "platform/data/Amounts.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Buttons.h"

namespace gems {

void MineGameControlGroup::UpdatePayoutButton(PayoutState state, int64_t stake,
                                              std::optional<float> multiplier) {
  // In a round it stays in view from the first moment: one that comes up anew would look locked at once.
  const bool isRound = state != PayoutState::NotPlaying;
  if (payoutButton->node().active() != isRound) payoutState.Set(state);
  const bool isReady = state == PayoutState::Ready;
  payoutButton->node().GetOrAdd<CanvasGroup>().blocksTouches = isReady;
  if (!multiplier) return;
  payoutButton->interactable = isReady;
  const int64_t amount = isReady ? TimesRounded(stake, *multiplier) : 0;
  LookOf(*payoutButton).label->SetText(Localized("MINE.TAKE", LocalizationUtils::Gems(amount)));
}

void MineGameControlGroup::UpdateBoardInfo(int gemCount, int bombCount) {
  gemCountText->SetText(std::to_string(gemCount));
  mineCountText->SetText(std::to_string(bombCount));
}

}  // namespace gems

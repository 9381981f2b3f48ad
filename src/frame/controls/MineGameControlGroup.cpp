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
  payoutButton->interactable = state == PayoutState::Ready;
  if (!multiplier) return;
  const int64_t amount = state == PayoutState::Ready ? TimesRounded(stake, *multiplier) : 0;
  LookOf(*payoutButton)
      .label->SetText(Localized("MINE.TAKE", std::string(LocalizationUtils::Gem) + std::to_string(amount)));
}

void MineGameControlGroup::UpdateBoardInfo(int gemCount, int bombCount) {
  gemCountText->SetText(std::to_string(gemCount));
  mineCountText->SetText(std::to_string(bombCount));
}

}  // namespace gems

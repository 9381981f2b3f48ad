#include "frame/bets/BetController.h"

#include <algorithm>

#include "foundation/events/EconomyEvents.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/theme/Lettering.h"

namespace gems {

void BetController::OnCreate() {
  BetControllerBase::OnCreate();
  if (!rewardedBetPopover) return;
  rewardedBetPopover->onVideoCompleted.Add(*this, &BetController::UnlockNextBet);
  rewardedBetPopover->onRejected.Add(*pagingController, &PagingController::Previous);
}

void BetController::Configure(std::vector<int64_t> bets, int rewardedBetStartingIndex, int selectedIndex) {
  _rewardedBetStartingIndex = rewardedBetStartingIndex;
  BetControllerBase::Configure(std::move(bets), rewardedBetStartingIndex, selectedIndex);
}

int BetController::FirstLockedIndex() const {
  return Account().UnlockedBetIndex() + _rewardedBetStartingIndex;
}

int BetController::MaxSelectableIndex() const {
  return std::min(FirstLockedIndex(), BetControllerBase::MaxSelectableIndex());
}

void BetController::OnBetIndexChanged(int index) {
  BetControllerBase::OnBetIndexChanged(index);
  if (!rewardedBetPopover) return;
  if (index >= FirstLockedIndex()) {
    rewardedBetPopover->Offer(CurrentBet());
  } else {
    rewardedBetPopover->Hide();
  }
}

void BetController::ApplyView() {
  BetControllerBase::ApplyView();
  ChangeText(*betText, std::to_string(CurrentBet()));
}

void BetController::UnlockNextBet() {
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastUnlockedBetIndex,
                                     .Value = Account().UnlockedBetIndex() + 1});
  ApplyView();
}

}  // namespace gems

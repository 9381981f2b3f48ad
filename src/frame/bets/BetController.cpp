/*
 * Adds video-locked bets and free rounds to the base picker. Each index change goes through the
 * base first, then opens or hides the offer, depending on whether the index has reached the first
 * locked bet. That limit is worked out anew from the account on each call, so an unlock needs no
 * copy of it here.
 */
#include "frame/bets/BetController.h"

#include <algorithm>
#include <utility>

#include "foundation/events/EconomyEvents.h"
#include "foundation/util/StringUtils.h"
#include "shell/config/LocalizationUtils.h"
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
  // Has to be stored first: the base's Configure ends in OnBetIndexChanged, which already asks for
  // FirstLockedIndex.
  _rewardedBetStartingIndex = rewardedBetStartingIndex;
  BetControllerBase::Configure(std::move(bets), rewardedBetStartingIndex, selectedIndex);
}

int BetController::FirstLockedIndex() const {
  // With a starting index of 3 and an unlocked index of 2 this is 5, so bets 0 to 4 are open.
  return Account().UnlockedBetIndex() + _rewardedBetStartingIndex;
}

int BetController::MaxSelectableIndex() const {
  // The first locked bet itself can be reached; once all are unlocked, the end of the list is the
  // limit.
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

void BetController::ShowFreeBet(int64_t bet) {
  if (std::exchange(_freeBet, bet) != bet) ApplyView();
}

void BetController::ApplyView() {
  BetControllerBase::ApplyView();
  const bool isFree = _freeBet > 0;
  // Comes after the base, which has just set both buttons by the index and would otherwise enable
  // them again.
  if (isFree) prevBetButton->interactable = nextBetButton->interactable = false;
  label->SetText(Localized(isFree ? "CONTROLS.FREE_PLAY" : "CONTROLS.BET"));
  ChangeText(*betText, StringUtils::ToDotNumber(isFree ? _freeBet : CurrentBet()));
}

void BetController::UnlockNextBet() {
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastUnlockedBetIndex,
                                     .Value = Account().UnlockedBetIndex() + 1});
  ApplyView();
}

}  // namespace gems

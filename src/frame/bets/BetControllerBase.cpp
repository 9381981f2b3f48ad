/*
 * Keeps the list of bets and the selected index. Configure and the page changes both end in
 * OnBetIndexChanged, which stores the index, refreshes the view and raises the event.
 */
#include "frame/bets/BetControllerBase.h"

#include <algorithm>

#include "foundation/events/PlayEvents.h"

namespace gems {

void BetControllerBase::OnCreate() {
  if (pagingController) pagingController->onPageChanged.Add(*this, &BetControllerBase::OnBetIndexChanged);
}

void BetControllerBase::Configure(std::vector<int64_t> bets, int /*rewardedBetStartingIndex*/,
                                  int selectedIndex) {
  _bets = std::move(bets);
  const int count = static_cast<int>(_bets.size());
  // The inner max keeps the bounds in order for an empty list, which starts at 0. With 5 bets, 9
  // becomes 4.
  const int start = std::clamp(selectedIndex, 0, std::max(0, count - 1));
  PrepareItems(start);
  if (pagingController)
    pagingController->SetupQuietly(count, PagingController::TransitionType::Limited, start);
  // Called directly, so the first bet is also shown and announced without a paging controller.
  OnBetIndexChanged(start);
}

int64_t BetControllerBase::CurrentBet() const {
  // A negative index becomes a huge one, so the single comparison below catches both ends.
  const auto index = static_cast<size_t>(_selectedBetIndex);
  return index < _bets.size() ? _bets[index] : 0;
}

void BetControllerBase::OnBetIndexChanged(int index) {
  _selectedBetIndex = index;
  ApplyView();
  Raise(BetIndexChangedEvent{.Index = index});
}

void BetControllerBase::ApplyView() {
  if (prevBetButton) prevBetButton->interactable = _selectedBetIndex > 0;
  if (nextBetButton) nextBetButton->interactable = _selectedBetIndex < MaxSelectableIndex();
}

}  // namespace gems

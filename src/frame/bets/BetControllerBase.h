#pragma once

#include <cstdint>
#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "platform/controls/Button.h"
#include "ui/widgets/PagingController.h"

namespace gems {

// Lets the player pick one of the game's bets, and tells of every pick with BetIndexChangedEvent.
class BetControllerBase : public TarvoBehaviour {
 public:
  // What picks a bet turns its pages. A slider needs neither.
  Ref<PagingController> pagingController;
  Ref<Button> prevBetButton, nextBetButton;

  // `rewardedBetStartingIndex` is the first bet that needs a video, for pickers that know of such.
  virtual void Configure(std::vector<int64_t> bets, int rewardedBetStartingIndex, int selectedIndex);

  // The next round is a free one, for that bet: it can't be changed. 0: there is none. For pickers that know of
  // such.
  virtual void ShowFreeBet(int64_t /*bet*/) {}

  const std::vector<int64_t>& bets() const { return _bets; }
  int SelectedBetIndex() const { return _selectedBetIndex; }
  // 0 as long as there are no bets.
  int64_t CurrentBet() const;

  void OnCreate() override;

 protected:
  // There is a new list of bets.
  virtual void PrepareItems(int /*selectedIndex*/) {}
  virtual void OnBetIndexChanged(int index);
  virtual void ApplyView();
  // The highest index that the player can step to.
  virtual int MaxSelectableIndex() const { return static_cast<int>(_bets.size()) - 1; }

 private:
  std::vector<int64_t> _bets;
  int _selectedBetIndex = 0;
};

}  // namespace gems

#pragma once

#include "frame/bets/BetControllerBase.h"
#include "frame/bets/RewardedBetPopover.h"

namespace gems {

// Steps through the bets with a minus and a plus. From some bet on each has to be unlocked with a video, one
// after the other; the player can step onto the first of them, which opens the offer.
class BetController : public BetControllerBase {
 public:
  Ref<Text> label, betText;
  Ref<RewardedBetPopover> rewardedBetPopover;

  void Configure(std::vector<int64_t> bets, int rewardedBetStartingIndex, int selectedIndex) override;
  void ShowFreeBet(int64_t bet) override;

  void OnCreate() override;

 protected:
  void OnBetIndexChanged(int index) override;
  void ApplyView() override;
  int MaxSelectableIndex() const override;

 private:
  int FirstLockedIndex() const;
  void UnlockNextBet();

  int _rewardedBetStartingIndex = 0;
  int64_t _freeBet = 0;
};

}  // namespace gems

#pragma once

#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/specialty/scratch/ScratchMachine.h"

namespace gems {

struct ScratchStartEvent;

// The player buys the card that lies there by touching it, and rubs it, or presses Play and lets the cat do
// it.
class ScratchMenu : public BaseMainMenuSegmented<ScratchModel, SegmentedScratchCardModel, GameControlGroup,
                                                 ScratchMachine> {
 public:
  bool Play(bool isRewarded) override;

  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  bool UseBoardFeatureResetting() const override { return true; }
  void ProcessBoardFeatureResetting() override;
  int RiskOptionCount() override { return static_cast<int>(currentSegment().Risks.size()); }
  std::vector<std::string> RiskOptionDescriptions() override;
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(CurrentCards(), &ScratchCardModel::ItemCount);
  }
  void ChangeBoardIndex() override { ShowChoice(); }
  void UpdateBoard() override;
  void UpdateConfig() override;
  bool TryToUpdateSegment(bool force) override;
  void UpdateGameState(bool isRunning) override;

  void OnCreate() override;

 protected:
  // Each card has its own. One that isn't more than the win is no offer.
  std::vector<ProductItem> CalculateRewardedRewards(const std::vector<ProductItem>& rewards) override;

 private:
  const std::vector<ScratchCardModel>& CurrentCards();
  void ShowChoice();
  void PreloadSkins();
  bool BuyCard(bool isRewarded);
  Task<> PlayCard();
  Task<> ShowRound(int64_t reward);
  void OnScratchStarted(const ScratchStartEvent&);
  void OnBetIndexChanged(const BetIndexChangedEvent&) { ShowChoice(); }
};

}  // namespace gems

#pragma once

#include "frame/features/RewardedFeatureButton.h"
#include "frame/menu/BaseCellGameMenu.h"
#include "games/tables/thimbles/ThimbleMachine.h"

namespace gems {

// The player chooses how many cups there are and how many balls, and has one pick. A video takes an empty cup
// away or gives him a second pick.
class ThimbleMenu : public CellGameMenuOf<ThimbleModel, ThimbleSegmentModel, ThimbleMachine> {
 public:
  // While bets are taken, the table and what stands on it are a little farther away.
  static constexpr float kTableAway = 0.9f;
  std::vector<Ref<Node>> table;
  Ref<Text> infoText;  // how many balls, and what one of them pays
  Ref<Node> lampLight;
  Ref<CanvasGroup> features;
  Ref<RewardedFeatureButton> removeCupButton, multiSelectButton;
  Ref<Text> multiSelectText;

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  int RiskOptionCount() override { return static_cast<int>(Board().Risks.size()); }
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(currentSegment().Boards, &ThimbleBoardModel::CellCount);
  }
  std::vector<std::string> RiskOptionDescriptions() override;
  float GetMultiplier(int revealCount) override { return machine->GetMultiplier(revealCount); }
  void UpdateConfig() override;
  void UpdateBoard() override;
  void UpdateGameState(bool isRunning) override;
  void OnPostCompletion(bool segmentChanged) override;
  FinishMenu::Args SecondChance() override;
  void OnAfterShow(const MenuParam& param) override;

 protected:
  void OnGameStarted() override;
  void OnGameReadyToPlay() override;
  void OnCellClicked(ICell& cell) override;
  void OnCellRevealed(ICell& cell) override;

 private:
  const ThimbleBoardModel& Board();
  void OnCupDrawn(ICell& cup);
  void SetPickCount(int count);
  void OfferFeatures();
  void OnRewardedFeatureEarned(const RewardedFeatureEarnedEvent& earned);

  int _pickCount = 0;  // that are left of those from a video
};

}  // namespace gems

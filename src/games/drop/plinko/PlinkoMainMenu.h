#pragma once

#include <algorithm>

#include "frame/menu/BaseMainMenu.h"
#include "games/drop/plinko/BoardBoost.h"
#include "games/drop/plinko/PlinkoMachine.h"
#include "platform/canvas/Graphic.h"
#include "ui/effects/VFXSpawner.h"

namespace gems {

// One play drops one or more chips, and each pays by itself when it lands.
class PlinkoMainMenu : public MainMenuOf<PlinkoModel, GameControlGroup, PlinkoMachine> {
  using Base = MainMenuOf<PlinkoModel, GameControlGroup, PlinkoMachine>;

 public:
  Ref<VFXSpawner> effectCreator;  // the amounts that rise from the slots
  Ref<Graphic> ballGlow;          // flashes with every play
  std::vector<Ref<BoardBoost>> boosts;

  void LoadMachineData() override { machine->LoadAsync().Forget(); }
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::None; }
  bool UseBoardFeatureResetting() const override { return true; }
  // Another board would take a running boost with it.
  bool CanResetBoardFeatures() const override {
    return Base::CanResetBoardFeatures() && !IsAnyBoostRunning();
  }
  void ProcessBoardFeatureResetting() override;
  bool IsAutoExperienceAtGameComplete() const override { return false; }
  bool HasShortRounds() const override { return true; }
  int DefaultBetIndex() override;
  int RiskOptionCount() override;
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(MachineModel().BoardModels, &PlinkoBoardModel::RowCount);
  }
  std::vector<int64_t> LoadBets() override;
  void UpdateConfig() override;
  void UpdateBoard() override;
  void ChangeRiskIndex() override;
  bool Play(bool isRewarded) override;
  void UpdateGameState(bool isRunning) override;
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;

  void OnCreate() override;
  void OnAfterShow(const MenuParam& param) override;

 private:
  const PlinkoBoardModel& CurrentBoardModel() { return MachineModel().BoardModels.at(SelectedBoardIndex()); }
  void OnChipCollected(const struct SlotCollectedChipEvent& collected);
  void OnGameCompleted(const struct PlinkoCompletedEvent&);
  void OnFreeBallsEarned(const struct FreeBallsEarnedEvent& earned);
  void OnMenuChanged(const struct MenuChangedEvent& change);
  // Board and risk stay as they are while a boost runs on them; the bet does not.
  void UpdateBoardRiskBlock();
  bool IsAnyBoostRunning() const {
    return std::ranges::any_of(boosts, [](const auto& boost) { return boost->IsRunning(); });
  }
  void PayLostChips();
  void LetBetsFollowBalance();

  const BetsByRiskSegment* _currentBetSegment = nullptr;
};

}  // namespace gems

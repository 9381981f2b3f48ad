#pragma once

#include "foundation/events/BoardGameEvents.h"
#include "foundation/timer/Timer.h"
#include "frame/controls/MineGameControlGroup.h"
#include "frame/machines/BaseCellMachine.h"
#include "frame/menu/BaseMainMenuSegmented.h"
#include "frame/screens/FinishMenu.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Theme.h"

namespace gems {

struct InventoryUpdateEvent;

// The home screen of the games on a board of hidden cells: every gem raises what the board pays, a bomb ends
// it, and the player may take what there is at any time. CellGameMenuOf below gives a game everything by its
// own types.
class BaseCellGameMenu : public BaseMainMenu {
 public:
  // --- What a game answers

  virtual float GetMultiplier(int revealCount) = 0;
  // The board is paid. `segmentChanged`: the next one may have other odds.
  virtual void OnPostCompletion(bool segmentChanged) = 0;
  // After so long without a tap the cells shake; 0: never.
  virtual Seconds IdleDelay() const = 0;
  // What the second chance after a bomb says and shows.
  virtual FinishMenu::Args SecondChance() { return {}; }

  // --- The board

  bool IsBoardOpen() const { return _isBoardOpen; }
  bool Play(bool isRewarded) override;
  bool IsPlayerAwaited() const override { return IsBoardOpen(); }
  void OnPayoutButtonClick();

  BaseCellMachine& Machine() override = 0;
  MineGameControlGroup& ControlGroup() {
    return static_cast<MineGameControlGroup&>(BaseMainMenu::ControlGroup());
  }
  bool UseBoardFeatureResetting() const override { return true; }
  void ShowFinishMenu() override;
  void UpdateGameState(bool isRunning) override;
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;

 protected:
  // The stake is spent.
  virtual void OnGameStarted() { StartBoard().Forget(); }
  // The cells can be tapped.
  virtual void OnGameReadyToPlay() { TryShowTutorial(); }
  bool TryShowTutorial();
  virtual void OnCellClicked(ICell& cell);
  virtual void OnCellRevealed(ICell& cell);
  virtual void OnBoardCompleted(const MineBoardCompletedEvent& board);
  void StartIdleTimer();
  // What the player would get if he took it now; 0 without a gem.
  int64_t Worth() { return TimesRounded(CurrentBet(), GetMultiplier(Machine().GemReveals())); }

 private:
  // Counts the play; CellGameMenuOf knows how.
  virtual void PrepareNextBoard() = 0;

  Task<> StartBoard();
  Task<> OfferSecondChance(Ref<ICell> bomb);
  void ContinueGame(ICell& cell);
  void KeepWorth();
  void UpdatePayoutButton(PayoutState state, std::optional<float> multiplier = {});
  void OnCellDrawn(ICell& cell);
  void OnIdleTimerOver();
  void OnFreePlayEarned(const RewardedPlayEarnedEvent&) { LockCellsWithoutGems(); }
  void OnInventoryUpdate(const InventoryUpdateEvent& update);
  void OnBetIndexChanged(const BetIndexChangedEvent&) { LockCellsWithoutGems(); }
  void LockCellsWithoutGems();

  bool _isBoardOpen = false;
  Ref<ICell> _lastRevealedCell;
  Timer _idleTimer{0, 0, {}, {*this, &BaseCellGameMenu::OnIdleTimerOver}};
};

template <typename Model, typename Segment, typename MachineType>
class CellGameMenuOf
    : public BaseMainMenuSegmented<Model, Segment, MineGameControlGroup, MachineType, BaseCellGameMenu> {
  using Base = BaseMainMenuSegmented<Model, Segment, MineGameControlGroup, MachineType, BaseCellGameMenu>;

 public:
  std::vector<int64_t> LoadBets() override { return this->MachineModel().Bets; }
  float RewardedClaimMultiplier() const override { return this->MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return this->MachineModel().ReclaimMultiplier; }
  float FinishMenuShowChance() const override { return this->MachineModel().FinishShowChance; }
  Seconds IdleDelay() const override { return Seconds(this->MachineModel().IdleDelaySeconds); }

  void UpdateBoard() override {
    Base::UpdateBoard();
    this->machine->Setup(this->MachineModel(), this->ControlGroup().hitController, this->segmentIndex(),
                         this->SelectedBoardIndex(), this->SelectedRiskIndex());
  }
  bool TryToUpdateSegment(bool force) override {
    const bool isNew = Base::TryToUpdateSegment(force);
    if (isNew) Raise(MineSegmentChangeEvent{.Segment = this->currentSegment()});
    return isNew;
  }

 private:
  void PrepareNextBoard() override {
    this->machine->UpdateResultStrategy(this->MachineModel().DecisionType);
    // Nobody sees the board being cleared behind the result. Until then the next round waits.
    Tween::After(Pace::Enter, {*this,
                               [this, isNew = this->ProgressRemainingPlayCount()] {
                                 if (!this->IsBoardOpen()) this->OnPostCompletion(isNew);
                               }})
        .Unscaled();
  }
};

}  // namespace gems

#pragma once

#include "frame/bets/BetGameControlGroup.h"
#include "frame/bets/BetsWithOption.h"
#include "frame/bets/ChipBetButton.h"
#include "frame/menu/BaseMainMenuSegmented.h"
#include "ui/widgets/RectStater.h"

namespace gems {

enum class MultiBetMenuStates {
  None = -1,
  InBet,   // chips are placed
  Start,   // the table moves to where it is played
  Run,     // the round is drawn, and shown
  Result,  // it is paid
};

// The home screen of the games with a betting table: the player spreads chips over its options, and one round
// is played for all of them. A chip is spent when it is placed, and the player's own until the round is
// drawn: whatever comes between gives it back.
//
// A game answers its options, plays a round in RunRound and pays it in FinishGame. MultiBetMenuOf below gives
// it everything by its own types.
class BaseMultiBetMenu : public BaseMainMenu {
 public:
  std::vector<Ref<BaseBetButton>> betButtons;  // as many as there can be options
  Ref<RectStater> rectStater;                  // the table's place for bets, then that for the round

  // --- What a game answers

  // What the player is told who plays without a bet.
  virtual std::string_view BetWarningKey() const = 0;
  virtual std::vector<BetsWithOption> CreateBetOptions() = 0;
  // The bit under which the player's data remember that he has unlocked the option; none: it is free.
  virtual std::optional<int> UnlockBit(int /*option*/) { return std::nullopt; }
  // Some may take no chips while the others do.
  virtual bool IsOptionOpen(int /*option*/) const { return true; }
  // Draws the round, says with KeepReward what it pays, and ends when the machine has shown it.
  virtual Task<> RunRound(CancellationToken stopped) = 0;
  // Shows what has won and pays with FinishAndGiveReward. Then, or when the result is closed: ResetGame.
  virtual Task<> FinishGame() = 0;
  // Opens the table for the next bets. Games also clear away what is left of the last round.
  virtual void ResetGame() { BeginBetting(); }
  virtual void OnStateChanged(MultiBetMenuStates /*state*/) {}

  // --- The table

  const std::vector<BetsWithOption>& Bets() const { return _bets; }
  int64_t TotalBet() const;
  MultiBetMenuStates CurrentState() const { return _state; }
  bool CanMakeBet() const { return _state == MultiBetMenuStates::InBet; }

  void MakeBet(int option);
  void UndoLastBet();
  bool Play(bool isRewarded) override;
  // Ends a round that runs as if it had never begun.
  void StopRound();

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  bool IsMultiBetGame() const override { return true; }
  bool IsControlGroupUpdated() const override { return _state > MultiBetMenuStates::InBet; }
  void ChangeBoardIndex() override {}
  void ChangeRiskIndex() override {}
  void UpdateBoard() override;
  // In use from the first chip until the next bets, whatever the machine reports meanwhile.
  void UpdateGameState(bool /*isRunning*/) override {}
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;
  void SendGameFinishEvent(int64_t reward, float multiplier) override;
  void OnCreate() override;

 protected:
  void LayOutTable();
  // After chips or open options have changed.
  void UpdateButtons();
  int64_t PaidStake() override { return TotalBet(); }
  void SoundEnd(bool isGain) override;

 private:
  Task<> PlayRound(CancellationToken stopped);
  void BeginBetting();
  void SetState(MultiBetMenuStates state);
  void RefundBets();
  void RefundUnplayedBets();
  // None on tables with a single row of bets.
  BetGameControlGroup* ChipPanel();
  void UnlockBet(int option);
  void UpdateBetLocks();

  std::vector<BetsWithOption> _bets;
  std::vector<int> _betHistory;  // the option of every chip on the table
  MultiBetMenuStates _state = MultiBetMenuStates::None;
  CancellationSource _playing;
};

template <typename Model, typename Segment, typename ControlGroupType, typename MachineType>
class MultiBetMenuOf
    : public BaseMainMenuSegmented<Model, Segment, ControlGroupType, MachineType, BaseMultiBetMenu> {
  using Base = BaseMainMenuSegmented<Model, Segment, ControlGroupType, MachineType, BaseMultiBetMenu>;

 public:
  float RewardedClaimMultiplier() const override { return this->MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return this->MachineModel().ReclaimMultiplier; }
  bool TryToUpdateSegment(bool force) override {
    const bool isNew = Base::TryToUpdateSegment(force);
    if (isNew) this->LayOutTable();
    return isNew;
  }
};

}  // namespace gems

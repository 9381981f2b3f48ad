#pragma once

#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/features/TimeRing.h"
#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/specialty/twist/TwistMachine.h"

namespace gems {

struct HyperDriveEarnedEvent;
struct RewardedVideoCompleteEvent;
struct TutorialCompletedEvent;
struct TwistMachineCompletedEvent;

// In a round the two collects stand where bet and choices were. Play goes on beside them.
class TwistGameControlGroup : public GameControlGroup {
 public:
  enum class PayoutButtonState { Awaiting, OnlyAll, Both };

  Ref<CanvasGroup> collects;  // dark while nothing can be collected
  Ref<Button> collectAll, collectPartial;
  Ref<AmountText> allAmount, partialAmount, betAmount;
  Ref<AmountText> toll;  // that the next black hole would take
  Ref<Node> worth;       // small until something is won
  Ref<Text> multiplierText;
  static constexpr float kWaitingSize = 0.45f;

  // What the rings were worth stands there, in the dark, when nothing is left of it.
  void ShowWorth(const TwistRings& rings, int64_t stake, bool canCollect);
  PayoutButtonState payoutState() const { return _state; }

 private:
  void ShowMultiplier(float multiplier);

  float _multiplier = 0;
  PayoutButtonState _state = PayoutButtonState::Awaiting;
};

// Each spin costs the bet and lifts a ring, or pulls all of them back. The player collects what they are
// worth before that happens.
class TwistMenu
    : public BaseMainMenuSegmented<TwistModel, TwistSegmentModel, TwistGameControlGroup, TwistMachine> {
 public:
  Ref<BaseRewardedVideoBtn> rewindButton;
  Ref<TimeRing> hyperDriveRing;

  bool Play(bool isRewarded) override;
  void OnAllPayoutClicked() { Collect(PayoutType::All); }
  void OnPartialPayoutClicked() { Collect(PayoutType::Partial); }

  bool IsBetSpendPerTurn() const override { return true; }
  bool IsControlGroupUpdated() const override { return machine->rings().HasProgress(); }
  bool IsPlayerAwaited() const override { return !_isSpinning && machine->rings().HasProgress(); }
  int SegmentForReports() const override { return -1; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  int RiskOptionCount() override;
  std::vector<std::string> BoardOptionDescriptions() override;
  void UpdateBoard() override;
  void UpdateGameState(bool isRunning) override;
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;

  void OnCreate() override;
  void OnAfterShow(const MenuParam& param) override;

 protected:
  int64_t PaidStake() override { return _spent; }

 private:
  Task<> Spin();
  void EndLostRound();
  int64_t InstantReward(const TwistSpin& spin);
  int64_t Payout(PayoutType payout);
  void Collect(PayoutType payout);
  void PayInstantReward();
  void KeepWorth() { KeepReward(AddSaturated(Payout(PayoutType::All), _earnedInstantReward)); }
  void ShowWorth();
  bool TryShowTutorial();
  bool IsInstantRewardExplained() const;

  void UpdateRewindButton(bool isBlack);
  // The video for it has been asked for: until it has come, nothing may change what it will undo.
  bool IsRewindAwaited() const;
  Task<> Rewind();
  void UpdateHyperDriveCounter(int total, int remaining);

  void OnTwisterCompleted(const TwistMachineCompletedEvent& completed);
  void OnTutorialCompleted(const TutorialCompletedEvent& completed);
  void OnHyperDriveEarned(const HyperDriveEarnedEvent& earned);
  void OnVideoCompleted(const RewardedVideoCompleteEvent& video);

  bool _isSpinning = false;
  bool _keepsProgress = false;  // while the rings take over the ladders of another segment
  bool _canCollect = false;     // not in a spin, nor after an instant reward or a collect, until the next one
  int64_t _earnedInstantReward = 0;
  int64_t _spent = 0;  // on all spins since the rings last paid, or had nothing left
  int _rewindButtonShownCount = 0;
  int _hyperDriveTotal = 0, _hyperDriveRemaining = 0;  // boosted spins
};

}  // namespace gems

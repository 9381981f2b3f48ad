#pragma once

#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/cards/blackjack/BlackjackGameControlGroup.h"
#include "games/cards/blackjack/BlackjackMachine.h"

namespace gems {

struct BalanceChangedEvent;

// How a round has ended for the player.
struct BlackjackVerdict {
  BlackjackHandResult best{};
  std::string reason;
  int64_t stake = 0;  // of all hands together
};

// The player has one hand or, after a split, two against the dealer. What he doubles and splits is paid at once.
class BlackjackMenu : public BaseMainMenuSegmented<BlackjackModel, BlackjackSegmentModel,
                                                   BlackjackGameControlGroup, BlackjackMachine> {
 public:
  void OnHitClicked() { Submit(BlackjackAction::Hit); }
  void OnStandClicked() { Submit(BlackjackAction::Stand); }
  void OnDoubleDownClicked() { Submit(BlackjackAction::DoubleDown); }
  void OnSplitClicked() { Submit(BlackjackAction::Split); }
  bool Play(bool isRewarded) override;
  bool IsPlayerAwaited() const override { return _awaitedHand.has_value(); }
  const BlackjackVerdict& lastVerdict() const { return _lastVerdict; }

  std::vector<int64_t> LoadBets() override { return currentSegment().Bets; }
  float LastMultiplier() const override { return _lastMultiplier; }
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  int SegmentForReports() const override { return -1; }
  int RiskOptionCount() override { return static_cast<int>(currentSegment().Risks.size()); }
  std::vector<std::string> BoardOptionDescriptions() override;
  void UpdateBoard() override;
  void UpdateGameState(bool isRunning) override;

  void OnCreate() override;

 protected:
  int64_t PaidStake() override { return _spent; }
  ResultMenuArgs CreateResultMenuArgs(const std::vector<ProductItem>& rewards, float multiplier,
                                      bool isWin) override;

 private:
  const BlackjackRiskModel& Risk();
  Task<> PlayRound(int64_t bet);
  void GiveBack();
  bool TrySpend(int64_t amount);
  void Refund(int64_t amount);

  void Submit(BlackjackAction action);
  void OnTurnChanged(const BlackjackTurnChangedEvent& turn);
  void OnBalanceChanged(const BalanceChangedEvent&);
  void ShowActions();

  int64_t _spent = 0;  // for the present round
  float _lastMultiplier = 0;
  BlackjackVerdict _lastVerdict;
  std::optional<int> _awaitedHand;  // on which the player decides
  BlackjackAction _lastAction{};
  double _decidedAt = 0;  // for it, in unscaled seconds
};

}  // namespace gems

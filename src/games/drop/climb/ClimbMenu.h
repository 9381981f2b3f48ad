#pragma once

#include "frame/controls/VontraGameControlGroup.h"
#include "frame/menu/BaseMainMenu.h"
#include "games/drop/climb/ClimbMachine.h"
#include "games/drop/climb/EndPoints.h"
#include "ui/theme/Blocks.h"

namespace gems {

// The home screen of the games in which a multiplier climbs until the player cashes out, which pays his stake
// times what it has reached, or until its end point, where he gets nothing. One button does all of it. At the
// top of its board a climb is cashed out by itself.
//
// A game gives it everything by its own types, and plays the round:
//
//   class FlightMenu : public MainMenuOf<FlightModel, VontraGameControlGroup, FlightMachine, ClimbMenu> {
//     Task<> PlayRound() override {
//       co_await machine->Fly(DrawClimb());
//       co_await EndRound();
//       machine->Land();
//     }
class ClimbMenu : public BaseMainMenu {
 public:
  Ref<AmountText> worth;     // on the button: what a cash-out pays
  Ref<AmountText> earning;   // what has been cashed out, until the result comes up
  Seconds lossShown = 1.4s;  // before the result covers it

  // --- What a game answers

  // Under which its end points are stored.
  virtual std::string_view SequenceName() const = 0;
  ClimbMachine& Machine() override = 0;
  // Builds who has got away, for the result of a lost round.
  virtual std::function<void(Node&)> MissedPicture() { return {}; }

  // --- The choices

  VontraGameControlGroup& ControlGroup() {
    return static_cast<VontraGameControlGroup&>(BaseMainMenu::ControlGroup());
  }
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float RewardedClaimMultiplier() const override { return Model().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return Model().ReclaimMultiplier; }
  int RewardedBetStartIndex() const override { return Model().RewardedBetStartIndex; }
  std::vector<int64_t> LoadBets() override { return Model().BetAmounts; }
  int RiskOptionCount() override { return static_cast<int>(Model().ModelsByRisk.size()); }
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(Risk().Boards, &FlightBoardModel::MaxMultiplier, "{0}x");
  }
  bool UseBoardFeatureResetting() const override { return true; }
  void ProcessBoardFeatureResetting() override;
  void UpdateConfig() override;
  void UpdateBoard() override;

  // --- A round

  // What a cash-out pays.
  static int64_t Reward(int64_t bet, float multiplier) { return TimesTruncated(bet, multiplier); }
  // Starts a round when none runs. In a round it cashes out, or does nothing: also not later, when the press
  // would cost another stake.
  bool Play(bool isRewarded) override;
  void UpdateGameState(bool isRunning) override;
  void ShowWorth(float reached);

 protected:
  const FlightModel& Model() const { return RecordsInForce().MachineModel<FlightModel>(); }
  const FlightRiskModel& Risk();
  const FlightBoardModel& Board();

  // The stake is spent. Until the next round can begin.
  virtual Task<> PlayRound() = 0;
  // The next climb on the chosen board, with its end point drawn.
  FlightConfig DrawClimb(float insured = 0);
  virtual void CashOut(float reached);
  bool HasCashedOut() const { return _cashedOutAt > 0; }
  // Ends with the climb. Who has waited until then is paid at the top, and has lost anywhere else.
  Task<> EndClimb();
  // The climb is over: its end is shown and then reported. Ends when the result covers the stage.
  Task<> EndRound();
  // Reports what was cashed out, or else what was missed.
  void ReportRound();
  ResultMenuArgs CreateResultMenuArgs(const std::vector<ProductItem>& rewards, float multiplier,
                                      bool isWin) override;

 private:
  // Nothing when there is nothing to be had, or too soon after the start to be meant.
  void TryToCashOut();
  Task<> ShowWin();
  Task<> ShowLoss();

  std::optional<EndPoints> _endPoints;
  double _drawnAt = 0;     // when the climb was, in unscaled seconds
  float _cashedOutAt = 0;  // in this round; 0 before
};

}  // namespace gems

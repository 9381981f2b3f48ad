/*
 * Declares the menu of the race game, which ties the bet cards, the race and the result plate to
 * one race held in _race.
 */
#pragma once

#include "frame/menu/BaseMultiBetMenu.h"
#include "games/specialty/zanteo/RaceBet.h"
#include "games/specialty/zanteo/RaceResult.h"
#include "games/specialty/zanteo/ZanteoManager.h"

namespace gems {

// Chips on runners, and a race. Only those on the winner pay.
class LumbrixMainMenu : public MainMenuOf<ZanteoModel, GameControlGroup, ZanteoManager, BaseMultiBetMenu> {
 public:
  Ref<RaceResult> result;

  std::string_view BetWarningKey() const override { return "LUMBRIX.BET_WARNING"; }
  std::vector<BetsWithOption> CreateBetOptions() override;
  Task<> RunRound(CancellationToken stopped) override;
  Task<> FinishGame() override;
  void ResetGame() override;
  void OnStateChanged(MultiBetMenuStates state) override;
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::RewardCollect; }
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;

  void OnAfterShow(const MenuParam& param) override;
  void OnCreate() override;

 private:
  // The winner's id serves as an index into the bets; at() throws if there is no such bet.
  const BetsWithOption& WinningBet() const { return Bets().at(_race.WinnerHorseId); }
  // The cast is unchecked: each bet button here has to be a RaceBet.
  RaceBet& CardOf(int rider) const { return static_cast<RaceBet&>(*betButtons[rider]); }
  Seconds Pause() const { return std::chrono::milliseconds(MachineModel().RaceTimeOffset); }
  Task<> ShowRace(CancellationToken stopped);
  void ShowResult();
  void HighlightLeader(int rider);
  void OnTutorialCompleted(const struct TutorialCompletedEvent& completed);

  // The round being played, with its winner. ResetGame replaces it, so rewards must be worked out
  // before that.
  Zanteo _race;
};

}  // namespace gems

/*
 * Leads a round from the bets to the payout. ResetGame fetches the race with its odds and its
 * winner, so the outcome is settled before anyone bets, and the race only plays it out. RunRound
 * keeps the reward and shows the race; FinishGame pays, lines the runners up and, after a pause,
 * resets for the next round. Cards, odds and bets share one order, in which a runner's index is
 * his id.
 */
#include "games/specialty/zanteo/LumbrixMainMenu.h"

#include "foundation/events/AppEvents.h"
#include "frame/lobby/AutoPopups.h"
#include "platform/tasks/Waits.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

void LumbrixMainMenu::OnCreate() {
  BaseMultiBetMenu::OnCreate();
  machine->onLeaderChanged.Add(*this, &LumbrixMainMenu::HighlightLeader);
}

void LumbrixMainMenu::OnAfterShow(const MenuParam& param) {
  BaseMultiBetMenu::OnAfterShow(param);
  Subscribe(&LumbrixMainMenu::OnTutorialCompleted);
}

// The one about the bets comes first.
std::function<bool()> LumbrixMainMenu::GetConditionFor(TutorialType tutorial) {
  if (tutorial != TutorialType::Play) return BaseMultiBetMenu::GetConditionFor(tutorial);
  return [this] { return CanMakeBet() && TotalBet() > 0; };
}

void LumbrixMainMenu::OnTutorialCompleted(const TutorialCompletedEvent& completed) {
  auto* popups = Get<AutoPopups>();
  if (popups && completed.Tutorial->TutorialType() == TutorialType::ChickenRaceBet) popups->TryShowTutorial();
}

std::vector<BetsWithOption> LumbrixMainMenu::CreateBetOptions() {
  std::vector<BetsWithOption> options;
  for (const float odd : _race.HorseOdds) {
    // The size is read before the option is added, so the options are numbered 0, 1, 2 in the
    // order of the odds. WinningBet relies on this.
    options.emplace_back(odd, EqualOptionDetail{static_cast<int>(options.size()), ""});
  }
  return options;
}

// Everybody sees the odds of the next race before he bets.
void LumbrixMainMenu::ResetGame() {
  // Comes first, because the odds for CreateBetOptions are read from it.
  _race = MachineModel().GetRace();
  machine->LoadRace(_race, std::chrono::milliseconds(MachineModel().RaceTime));
  result->node().SetActive(false);
  for (int i = 0; i < std::ssize(betButtons); ++i) CardOf(i).profileView->ResetAnimation();
  LayOutTable();
  BaseMultiBetMenu::ResetGame();
}

void LumbrixMainMenu::OnStateChanged(MultiBetMenuStates state) {
  for (const auto& mover : ControlGroup().movers) mover->SetState(state == MultiBetMenuStates::InBet ? 0 : 1);
}

void LumbrixMainMenu::HighlightLeader(int rider) {
  for (int i = 0; i < std::ssize(betButtons); ++i) CardOf(i).SetHighlighted(i == rider);
}

Task<> LumbrixMainMenu::RunRound(CancellationToken stopped) {
  // Settled before the first wait, so it does not depend on how much of the race is shown.
  KeepReward(WinningBet().GetReward(_race.WinnerHorseId));
  co_await EvenIfItFails(ShowRace(stopped));
  // A round that was stopped must not end like one that ran through.
  stopped.ThrowIfCancelled();
}

Task<> LumbrixMainMenu::ShowRace(CancellationToken stopped) {
  co_await machine->CountDown(Pause(), stopped);
  co_await machine->StartRace(stopped);
  for (int i = 0; i < std::ssize(Bets()); ++i) {
    const bool isWinner = i == _race.WinnerHorseId;
    CardOf(i).profileView->PlayResult(isWinner);
    if (!isWinner) CardOf(i).ShowLoss();
  }
  const int64_t reward = WinningBet().GetReward(_race.WinnerHorseId);
  co_await machine->ShowPhotoFinish(reward > 0, stopped);
  ShowResult();
  co_await machine->RunOff(stopped);
}

void LumbrixMainMenu::ShowResult() {
  const int64_t reward = WinningBet().GetReward(_race.WinnerHorseId);
  // With 300 staked and nothing on the winner, the reward is 0 and -300 is shown.
  result->Show(_race.WinnerHorseId, reward > 0 ? reward : -TotalBet());
  TellEnd(reward);
}

Task<> LumbrixMainMenu::FinishGame() {
  const int64_t reward = WinningBet().GetReward(_race.WinnerHorseId);
  const bool isWin = reward > 0;
  // ShowResult also reports the end, so it must run once a round; the visible plate tells that it
  // has.
  if (!result->node().active()) ShowResult();  // the race was not seen
  FinishAndGiveReward(isWin ? reward : TotalBet(), WinningBet().Multiplier(), isWin);
  machine->LineUp();
  co_await Delay(Pause(), DestroyToken());
  ResetGame();
}

}  // namespace gems

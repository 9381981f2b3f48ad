#include "games/drop/fishing/FishingMainMenu.h"

#include "platform/tasks/Waits.h"
#include "ui/effects/GemFlight.h"

namespace gems {

using ButtonState = VontraGameControlGroup::ButtonState;

void FishingMainMenu::UpdateBoard() {
  ClimbMenu::UpdateBoard();
  machine->ShowFish(SelectedRiskIndex());
}

void FishingMainMenu::UpdateGameState(bool isRunning) {
  ClimbMenu::UpdateGameState(isRunning);
  IsGameRunning() ? ControlGroup().MakeRoomForRound() : ControlGroup().MakeRoomForBetting();
}

Task<> FishingMainMenu::PlayRound() {
  const FlightConfig climb = DrawClimb();
  ControlGroup().playButton->interactable = false;
  co_await EvenIfItFails(machine->Throw());
  ControlGroup().UpdatePlayButton(ButtonState::Payout);
  co_await EvenIfItFails(machine->Reel(climb));
  // The fish pulls on even if showing it has failed.
  co_await Until([this] { return !machine->IsClimbing(); }, DestroyToken());

  if (!HasCashedOut()) {
    // Whoever ends the app now has lost already.
    KeepReward(0);
    TellEnd(0);
    ControlGroup().UpdatePlayButton(ButtonState::FlyAway);
    ReportRound();
  }
  co_await EvenIfItFails(machine->LoseFish(HasCashedOut()));
  earning->node().SetActive(false);
  machine->EndRound();
}

bool FishingMainMenu::CashOut() {
  if (!ClimbMenu::CashOut()) return false;
  const int64_t won = Reward(CurrentBet(), machine->caught->multiplier());
  TellEnd(won);
  FlyGemsToBalance(*gemsFrom, static_cast<int>(std::min<int64_t>(won, 10)), 0.1s);
  ReportRound();
  return true;
}

}  // namespace gems

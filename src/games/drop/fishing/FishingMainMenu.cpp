/*
 * Leads a round from the throw to the reset, while a cash-out may come in between and pays at
 * once. The end is told and reported in CashOut, or in PlayRound if there was none.
 */
#include "games/drop/fishing/FishingMainMenu.h"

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
  // A failed step must not keep the round from reaching EndRound.
  co_await EvenIfItFails(machine->Throw());
  ControlGroup().UpdatePlayButton(ButtonState::Payout);
  co_await EvenIfItFails(machine->Reel(climb));
  co_await EndClimb();
  if (!HasCashedOut()) {
    TellEnd(0);
    ControlGroup().UpdatePlayButton(ButtonState::FlyAway);
    ReportRound();
  }
  co_await EvenIfItFails(machine->LoseFish(HasCashedOut()));
  earning->node().SetActive(false);
  machine->EndRound();
}

void FishingMainMenu::CashOut(float reached) {
  ClimbMenu::CashOut(reached);
  const int64_t won = Reward(CurrentBet(), reached);
  TellEnd(won);
  // No more than ten gems fly: 250 won send 10, 3 won send 3.
  FlyGemsToBalance(*gemsFrom, static_cast<int>(std::min<int64_t>(won, 10)), 0.1s);
  ReportRound();
}

}  // namespace gems

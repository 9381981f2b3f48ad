/*
 * Takes the player's shots one at a time, from the press to the payment. HandlePlay lets a press
 * through only while the machine is ready, and Shoot draws, plays and pays. Until the payment
 * _shot holds the bet and the price, so a boost that changes under the flying ball can still
 * change the reward, but one that changes after the landing can't. Boosts also keep the game in
 * its running state between shots.
 */
#include "games/specialty/brennel/BrennelMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/SkillGameEvents.h"
#include "foundation/util/ListExtensions.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

void BrennelMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  Subscribe(&BrennelMenu::OnBrennelRequested);
  Subscribe(&BrennelMenu::OnFreezeChanged);
  Subscribe(&BrennelMenu::OnGoldenGoalChanged);
  machine->onArrived.Add(*this, [this] {
    // Until now Multiplier() read the point itself; from here it gives this value, whatever a
    // boost does to the point afterwards.
    _shot->landedMultiplier = _shot->Multiplier();
    TellEnd(_shot->Reward());
  });
}

// --- Between the shots

const BrennelBoardModel& BrennelMenu::Board() {
  return ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex());
}

std::vector<std::string> BrennelMenu::BoardOptionDescriptions() {
  std::vector<std::string> targets;
  for (const BrennelBoardModel& board : currentSegment().Boards) {
    // The count comes from the board's first risk, which stands for the whole board here, so each
    // board needs at least one.
    targets.push_back(std::to_string(board.Risks.front().ShootPoints.size()));
  }
  return targets;
}

void BrennelMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  machine->Setup(ListExtensions::AtNearest(Board().Risks, SelectedRiskIndex()));
  streakProgressBar->Setup(Configs()->StreakBarModel);
  streakProgressBar->UpdateVisibility(!machine->IsBoosted());
}

void BrennelMenu::ProcessBoardFeatureResetting() {
  ControlGroup().selectionController->LockBoards();
  ControlGroup().selectionController->LockRisks();
}

// --- A shot

void BrennelMenu::OnBrennelRequested(const BrennelRequestEvent& request) {
  HandlePlay(request.ShootPoint, false);
}

// While the ball is in the air a press starts nothing, not even later.
bool BrennelMenu::HandlePlay(Ref<ShootPoint> aimedAt, bool isRewarded) {
  // The machine is asked first, so during a flight the base Play does not run at all and can't
  // start or charge anything.
  if (!machine->IsReadyToUse() || !BaseMainMenuSegmented::Play(isRewarded)) return false;
  Shoot(std::move(aimedAt)).Forget();
  return true;
}

Task<> BrennelMenu::Shoot(Ref<ShootPoint> aimedAt) {
  _shot = machine->Draw(aimedAt, CurrentBet());
  // The reward is known before the ball moves, and so is a miss for the streak bar.
  // OnGoldenGoalChanged corrects the kept reward if the price changes on the way.
  KeepReward(_shot->Reward());
  if (!_shot->isGoal) streakProgressBar->StoreDrawnMiss();
  // A failed animation must not cost the player his result. If it failed before the landing, no
  // multiplier is kept and the lines below take the point's present one.
  co_await EvenIfItFails(machine->ShootAsync(*_shot));

  // Once the machine is ready, a new board may price the point anew.
  const int64_t reward = _shot->Reward();
  const float multiplier = _shot->Multiplier();
  const bool isGoal = _shot->isGoal;
  machine->PrepareShot();
  Raise(BrennelCompleteEvent{.ShootPoint = _shot->point, .IsWin = isGoal});
  Raise(StreakUpdateEvent{.IsSuccess = isGoal});
  FinishAndGiveReward(reward, multiplier, reward > 0);
  // Only after the payment, as CurrentBet() gives the bet of this shot for as long as _shot is
  // there. A new board must then see the chosen bet again, so UpdateBoard comes after it.
  _shot.reset();
  if (ProgressRemainingPlayCount()) UpdateBoard();
}

// --- Boosts

void BrennelMenu::UpdateGameState(bool isRunning) {
  // A boost overrides a false here, so the end of a shot does not release the bet and the choices
  // while it lasts.
  BaseMainMenuSegmented::UpdateGameState(isRunning || machine->IsBoosted());
}

void BrennelMenu::UpdateFeatureUI() {
  streakProgressBar->UpdateVisibility(!machine->IsBoosted());
  // When a boost ends between two shots, the game may still count as running because of it; the
  // ready machine makes this false and frees the controls. When it ends during a flight, the
  // machine is not ready and the game runs on.
  UpdateGameState(IsGameRunning() && !machine->IsReadyToUse());
  machine->UpdateShootPoints();
}

// A ball in the air pays what its point says when it lands.
void BrennelMenu::OnGoldenGoalChanged(const GoldenGoalStateChangedEvent&) {
  // This must come first: it gives the points their new prices, which Reward() reads in the next
  // line. For a ball that has landed the reward stays the same.
  UpdateFeatureUI();
  if (_shot) KeepReward(_shot->Reward());
}

}  // namespace gems

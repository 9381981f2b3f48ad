#include "games/specialty/brennel/BrennelMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/SkillGameEvents.h"
#include "foundation/util/ListExtensions.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

void BrennelMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  Subscribe(&BrennelMenu::OnBrennelRequested);
}

// --- Between the shots

const BrennelBoardModel& BrennelMenu::Board() {
  return ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex());
}

std::vector<std::string> BrennelMenu::BoardOptionDescriptions() {
  std::vector<std::string> targets;
  for (const BrennelBoardModel& board : currentSegment().Boards) {
    targets.push_back(std::to_string(board.Risks.front().ShootPoints.size()));
  }
  return targets;
}

void BrennelMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  ControlGroup().selectionController->SetVisibilities();
  machine->Setup(ListExtensions::AtNearest(Board().Risks, SelectedRiskIndex()));
}

void BrennelMenu::ProcessBoardFeatureResetting() {
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastUnlockedBoardIndex, .Value = 0});
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastUnlockedRiskIndexByBoard,
                                     .Value = ToJsonValue(std::vector<int>{0})});
  Raise(BoardIndexChangedEvent{.Index = 0});
  Raise(RiskFactorChangedEvent{.Index = 0});
}

// --- A shot

void BrennelMenu::OnBrennelRequested(const BrennelRequestEvent& request) { HandlePlay(request.ShootPoint, false); }

// While the ball is in the air a press starts nothing, not even later.
bool BrennelMenu::HandlePlay(Ref<ShootPoint> aimedAt, bool isRewarded) {
  if (!machine->IsReadyToUse() || !BaseMainMenuSegmented::Play(isRewarded)) return false;
  Shoot(std::move(aimedAt)).Forget();
  return true;
}

Task<> BrennelMenu::Shoot(Ref<ShootPoint> aimedAt) {
  const int64_t bet = *(_stake = CurrentBet());
  const BrennelShot shot = machine->Draw(aimedAt);
  KeepReward(shot.Reward(bet));
  co_await EvenIfItFails(machine->ShootAsync(shot, bet));

  // Once the machine is ready, a new board may price the point anew.
  const int64_t reward = shot.Reward(bet);
  const float multiplier = shot.point->Multiplier();
  machine->PrepareShot();
  Raise(BrennelCompleteEvent{.ShootPoint = shot.point, .IsWin = shot.isGoal});
  if (!shot.isGoal) light->Sink();
  FinishAndGiveReward(reward, multiplier, reward > 0);
  _stake.reset();
  if (ProgressRemainingPlayCount()) UpdateBoard();
}

}  // namespace gems

/*
 * Runs a round of a price chart from the tap on Play to the payout, and sets the panel for each
 * stage. Play starts PlayRound as a task of its own, which waits until the machine's chart has
 * ended. OnPayoutButtonClick ends the chart early and sets _isTaken, by which PlayRound tells a
 * take from a line that ran out. Meanwhile the machine's events keep the amount on the button and
 * the kept reward up to date.
 */
#include "games/specialty/ormisk/OrmiskMainMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/util/ListExtensions.h"
#include "platform/app/Clock.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/PlayerDataKeys.h"

namespace gems {

// --- The panel

// The window jumps, because the chart is laid out in it at once.
void OrmiskGameControlGroup::ShowRound() {
  machineRectStater->SetStateAtOnce(1);
  MakeRoomForRound();
  takeButton->interactable = end->blocksTouches = true;
  ShowHint(!historyController->lastAchievedItem());
}

void OrmiskGameControlGroup::AddTaken(float percent) {
  ShowHint(false);
  historyController->TryNext(percent);
}

void OrmiskGameControlGroup::ShowHint(bool isShown) {
  hint->node().SetActive(isShown);
  historyController->scrollView->content->SetActive(!isShown);
}

// Touches are cut off at the group while interactable stays as it was, so the button keeps its
// look.
void OrmiskGameControlGroup::ShowOver() {
  hint->node().SetActive(false);
  end->blocksTouches = false;
}

void OrmiskGameControlGroup::ShowBetting() {
  ShowHint(false);
  SetControlState(false);
  machineRectStater->SetStateAtOnce(0);
  MakeRoomForBetting();
}

void OrmiskGameControlGroup::ShowReward(int64_t reward) {
  LookOf(*takeButton).label->SetText(Localized("MINE.TAKE", LocalizationUtils::Gems(reward)));
  const bool canTake = reward > 0;
  // This runs at every update of the machine, so the look is renewed only when the button turns
  // from dead to live or back.
  if (std::exchange(takeButton->interactable, canTake) != canTake) takeButton->ShowState(true);
}

// --- Between two rounds

void OrmiskMainMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  machine->onUpdate.Add(*this, [this] { ControlGroup().ShowReward(CurrentReward()); });
  // Whoever ends the app has what he could have taken.
  machine->onPointPassed.Add(*this, [this] { KeepReward(CurrentReward()); });
}

void OrmiskMainMenu::ProcessBoardFeatureResetting() { ControlGroup().selectionController->LockBoards(); }

std::vector<std::string> OrmiskMainMenu::BoardOptionDescriptions() {
  std::vector<std::string> highest;
  for (const OrmiskBoardModel& board : currentSegment().Boards) {
    const auto& risks = board.Risks;
    // Risks that reach 50, 120 and 300 make "300%". A board needs at least one risk, because the
    // maximum of an empty range is undefined.
    const int64_t most = std::ranges::max(risks, {}, &OrmiskRiskModel::MaxMultiplier).MaxMultiplier();
    highest.push_back(Format("{0}%", most));
  }
  return highest;
}

void OrmiskMainMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  ControlGroup().ShowBetting();
  machine->Setup(MachineModel(),
                 ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex()).Risks.front());
}

// --- A round

bool OrmiskMainMenu::Play(bool isRewarded) {
  // IsGameRunning is asked first, so that the base class is not told to start a second round
  // during one.
  if (IsGameRunning() || !BaseMainMenuSegmented::Play(isRewarded)) return false;
  PlayRound().Forget();
  return true;
}

Task<> OrmiskMainMenu::PlayRound() {
  _isTaken = false;
  _startedAt = Clock::Get().ExactUnscaledTime();
  KeepReward(CurrentBet());  // the line begins at the stake
  ControlGroup().ShowRound();
  FeedbackManager::Provider().FeedBackgroundMusic(inGameMusic);
  co_await EvenIfItFails(machine->StartChartAsync());

  const int64_t reward = _isTaken ? CurrentReward() : 0;
  const bool isWin = reward > 0;
  ControlGroup().ShowOver();
  TellEnd(reward);
  // With a stake of 100, a take of 150 celebrates, one of 80 just pauses but still counts as a
  // win, and 0 sinks.
  if (reward > PaidStake()) {
    co_await EvenIfItFails(machine->pointer->Celebrate());
  } else if (isWin) {
    co_await Delay(0.3s, DestroyToken());  // no reason to celebrate
  } else {
    co_await EvenIfItFails(machine->pointer->Sink());
  }
  FinishAndGiveReward(isWin ? reward : CurrentBet(), machine->CurrentMultiplier(), isWin);
  machine->pointer->Leave();

  co_await Delay(0.4s, DestroyToken());
  FeedbackManager::Provider().FeedBackgroundMusic();
  ControlGroup().ShowBetting();
  machine->ShowIdle();
  // Comes last, because UpdateBoard sets the machine up anew, which has to wait until the round is
  // settled.
  if (ProgressRemainingPlayCount()) UpdateBoard();
}

void OrmiskMainMenu::OnPayoutButtonClick() {
  if (!machine->IsChartRunning() || CurrentReward() <= 0) return;
  // A hasty finger taps Play twice, and this button has taken its place.
  if (Clock::Get().ExactUnscaledTime() - _startedAt < kSecondTap.count()) return;
  machine->StopChart();
  _isTaken = true;
  KeepReward(CurrentReward());
  ControlGroup().AddTaken(machine->CurrentPoint());
}

}  // namespace gems

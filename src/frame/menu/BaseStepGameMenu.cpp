/*
 * Leads a round with one stake through its steps until the player takes, the last step wins or a
 * step fails. Play opens the round; Step and Take are heard while AwaitPlayer has left it waiting.
 * PlayStep draws and shows a step, then waits again, takes the reward or goes to Fail. Wins and
 * losses both pass through End, which hands over the result and prepares the next round.
 */
#include "frame/menu/BaseStepGameMenu.h"

#include "frame/lobby/AutoPopups.h"
#include "platform/tasks/Waits.h"
#include "ui/menus/MenuManager.h"

namespace gems {

bool BaseStepGameMenu::Play(bool isRewarded) {
  // The open round is checked first, so that the base's Play is not even called for a second
  // press.
  if (_isRoundOpen || !BaseMainMenu::Play(isRewarded)) return false;
  _isRoundOpen = true;
  KeepStake();
  Begin().Forget();
  return true;
}

Task<> BaseStepGameMenu::Begin() {
  Show(true);
  ControlGroup().MakeRoomForRound();
  co_await EvenIfItFails(ShowStart());
  IsFirstStepPlayed() ? co_await PlayStep(0) : AwaitPlayer();
}

void BaseStepGameMenu::Step(int choice) {
  if (IsPlayerAwaited()) PlayStep(choice).Forget();
}

void BaseStepGameMenu::Take() {
  if (CanTake()) TakeReward().Forget();
}

Task<> BaseStepGameMenu::PlayStep(int choice) {
  Machine().SetReadyToUse(false);
  const StepOutcome outcome = DrawStep(choice);
  // Whoever ends the app to escape from a fatal step has lost already.
  outcome.isPassed ? KeepWorthOf(outcome.multiplier) : KeepReward(0);
  Show(true);
  co_await EvenIfItFails(ShowStep(choice, outcome));

  if (!outcome.isPassed) co_return co_await Fail(outcome);
  _multiplier = outcome.multiplier;
  if (!outcome.isLast) co_return AwaitPlayer();
  co_await TakeReward();
}

Task<> BaseStepGameMenu::TakeReward() {
  Show(true);
  ControlGroup().SetDecided(true);
  co_await EvenIfItFails(ShowTake());
  co_await End([this] { FinishAndGiveReward(CurrentReward(), _multiplier, true); });
}

Task<> BaseStepGameMenu::Fail(StepOutcome fatal) {
  const auto finishLost = [this, fatal] { FinishLost(fatal); };
  if (!TryToShowFinishMenu()) co_return co_await End(finishLost);

  SecondChance chance = ChanceAfter(fatal);
  co_await Delay(RestBeforeOffer(), DestroyToken());
  // The callbacks hold copies of it, and the one that is called answers the task awaited below.
  const TaskSource<bool> isRescued;
  chance.offer.OnRewardCompleted = [this, isRescued, saved = chance.multiplier] {
    // PlayStep has kept 0 for the fatal step; this puts the saved worth in its place.
    KeepWorthOf(saved);
    isRescued.SetResult(true);
  };
  chance.offer.OnRejected = [isRescued] { isRescued.SetResult(false); };
  MenuManager::Navigate(MenuType::Finish, chance.offer);
  if (!co_await isRescued.task()) co_return co_await End(finishLost);

  _multiplier = chance.multiplier;
  ControlGroup().SetDecided(chance.endsRound);
  co_await EvenIfItFails(ShowRescue(fatal));
  if (!chance.endsRound) co_return AwaitPlayer();
  co_await TakeReward();
}

Task<> BaseStepGameMenu::End(std::function<void()> finish) {
  // Closed before finish runs, so that no further step or take is heard. _multiplier is cleared
  // only after the rest, as finish may still read it.
  _isRoundOpen = false;
  ShowRoundState();
  OnRoundEnded();
  finish();
  co_await Delay(RestAfterRound(), DestroyToken());
  _multiplier = 0;
  _isShowing = false;
  ControlGroup().SetControlState(false);
  ControlGroup().MakeRoomForBetting();
  PrepareNextRound();
  ShowRoundState();
}

void BaseStepGameMenu::AwaitPlayer() {
  Show(false);
  if (auto* popups = Get<AutoPopups>()) popups->TryShowTutorial();
}

void BaseStepGameMenu::Show(bool isShowing) {
  _isShowing = isShowing;
  ShowRoundState();
}

// What taking would pay; without any success, and where it rounds to nothing, that is the stake.
void BaseStepGameMenu::KeepWorthOf(float multiplier) {
  const int64_t reward = KeptRewardFor(multiplier);
  // With the default RewardFor, a stake of 3 at 0.2 truncates to 0, and the stake is kept instead.
  reward > 0 ? KeepReward(reward) : KeepStake();
}

}  // namespace gems

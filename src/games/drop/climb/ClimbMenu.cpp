#include "games/drop/climb/ClimbMenu.h"

#include "foundation/util/ListExtensions.h"
#include "frame/popups/ResultMenu.h"
#include "platform/app/Clock.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"

namespace gems {

using ButtonState = VontraGameControlGroup::ButtonState;

// --- The choices

// The chosen ones may be gone with a new configuration, which asks here before it corrects the choice.
const FlightRiskModel& ClimbMenu::Risk() {
  return ListExtensions::AtNearest(Model().ModelsByRisk, SelectedRiskIndex());
}
const FlightBoardModel& ClimbMenu::Board() {
  return ListExtensions::AtNearest(Risk().Boards, SelectedBoardIndex());
}

// Boards stay unlocked, risks don't.
void ClimbMenu::ProcessBoardFeatureResetting() { ControlGroup().selectionController->LockRisks(); }

void ClimbMenu::UpdateConfig() {
  Machine().phases->Setup(Model().VisualPhases);
  BaseMainMenu::UpdateConfig();
}

void ClimbMenu::UpdateBoard() {
  BaseMainMenu::UpdateBoard();
  _endPoints.emplace(Board(),
                     Format("{0}_r{1}_b{2}", SequenceName(), SelectedRiskIndex(), SelectedBoardIndex()));
}

// --- A round

void ClimbMenu::UpdateGameState(bool isRunning) {
  BaseMainMenu::UpdateGameState(isRunning);
  if (!isRunning) ControlGroup().UpdatePlayButton(ButtonState::Ready);
}

bool ClimbMenu::Play(bool isRewarded) {
  if (IsGameRunning()) {
    TryToCashOut();
    return false;
  }
  if (!BaseMainMenu::Play(isRewarded)) return false;
  _cashedOutAt = 0;
  KeepStake();
  PlayRound().Forget();
  return true;
}

FlightConfig ClimbMenu::DrawClimb(float insured) {
  // Until it is cashed out, a free round has nothing to give back.
  if (isPlayedWithRewardedAds()) KeepReward(0);
  _drawnAt = Clock::Get().ExactUnscaledTime();
  const FlightBoardModel& board = Board();
  return {.TargetMultiplier = _endPoints->Draw(insured),
          .StartMultiplier = board.StartMultiplier(),
          .EndMultiplier = board.MaxMultiplier,
          .TotalFlyDuration = Seconds(static_cast<float>(board.MaxFlightDurationMs) / 1000),
          .EaseCurve = board.Climb()};
}

void ClimbMenu::TryToCashOut() {
  if (HasCashedOut() || !Machine().IsClimbing()) return;
  // A hasty finger taps Play twice, and this button has taken its place.
  if (Clock::Get().ExactUnscaledTime() - _drawnAt < kSecondTap.count()) return;
  const float reached = Machine().ReachedMultiplier();
  // On a board that starts at 0 it may be too early.
  if (Reward(CurrentBet(), reached) > 0) CashOut(reached);
}

void ClimbMenu::CashOut(float reached) {
  const int64_t won = Reward(CurrentBet(), reached);
  _cashedOutAt = reached;
  KeepReward(won);
  Guarded("A cash-out", [&] { Machine().CashOut(reached); });
  earning->node().SetActive(true);
  Tween::Count(earning, 0, won, 0.5s, Ease::OutCubic);
  ControlGroup().holdText->SetText(Format("x{0:F2}", reached));
  ControlGroup().UpdatePlayButton(ButtonState::Hold);
}

// A number can go on climbing after the cash-out.
void ClimbMenu::ShowWorth(float reached) {
  worth->ShowAmount(Reward(CurrentBet(), HasCashedOut() ? _cashedOutAt : reached));
}

Task<> ClimbMenu::EndClimb() {
  // It goes on even if showing it has failed.
  co_await Until([this] { return !Machine().IsClimbing(); }, DestroyToken());
  if (HasCashedOut()) co_return;
  // Decided, also for whoever ends the app now.
  Machine().EndsAtTop() ? CashOut(Machine().Config.TargetMultiplier) : KeepReward(0);
}

Task<> ClimbMenu::EndRound() {
  co_await EndClimb();
  co_await EvenIfItFails(HasCashedOut() ? ShowWin() : ShowLoss());
  ReportRound();
  // Nobody sees the stage being cleared behind the result.
  co_await UnscaledDelay(Pace::Sheet, DestroyToken());
  earning->node().SetActive(false);
}

Task<> ClimbMenu::ShowWin() {
  TellEnd(Reward(CurrentBet(), _cashedOutAt));
  co_await Delay(0.7s, DestroyToken());
}

Task<> ClimbMenu::ShowLoss() {
  TellEnd(0);
  ControlGroup().UpdatePlayButton(ButtonState::FlyAway);
  co_await UnscaledDelay(lossShown, DestroyToken());
}

void ClimbMenu::ReportRound() {
  const float reached = HasCashedOut() ? _cashedOutAt : Machine().Config.TargetMultiplier;
  FinishAndGiveReward(Reward(CurrentBet(), reached), reached, HasCashedOut());
}

ResultMenuArgs ClimbMenu::CreateResultMenuArgs(const std::vector<ProductItem>& rewards, float multiplier,
                                               bool isWin) {
  ResultMenuArgs args = BaseMainMenu::CreateResultMenuArgs(rewards, multiplier, isWin);
  if (!isWin) args.IconTemplate = MissedPicture();
  return args;
}

}  // namespace gems

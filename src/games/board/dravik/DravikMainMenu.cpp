/*
 * Leads a round of calling heads or tails. A call becomes a step: DrawStep draws it from the lane
 * the machine stands at, and ShowStep turns the outcome into coin faces, has the machine play them
 * and tells the result. The coins therefore follow the outcome and do not decide it. Between the
 * steps the control group shows either what can be collected or what the next call is about.
 */
#include "games/board/dravik/DravikMainMenu.h"

#include <algorithm>

#include "foundation/util/ListExtensions.h"
#include "frame/selection/UnfoldingSelector.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

// The result has exactly count entries: two keys and a count of 1 leave the first text, and a
// larger count adds empty ones. The count must not be negative.
std::vector<std::string> FirstTexts(std::initializer_list<std::string_view> keys, int count) {
  std::vector<std::string> texts;
  for (const std::string_view key : keys) texts.push_back(Localized(key));
  texts.resize(static_cast<size_t>(count));
  return texts;
}

}  // namespace

void DravikGameControlGroup::ShowRound(bool isCallAwaited, int64_t collectAmount) {
  guesses->blocksTouches = isCallAwaited;
  collectButton->node().SetActive(collectAmount > 0);
  prospect->node().parent()->SetActive(collectAmount <= 0);
  LookOf(*collectButton).amount->ShowAmount(collectAmount);
  // Clears the marks for the next call; while none is awaited, the last one stays to be seen.
  if (isCallAwaited) ShowCall({});
}

void DravikGameControlGroup::ShowProspect(int64_t reached, int64_t next) {
  // Undoes what ShowWrongCall has left: the faded prospect and the visible loss.
  prospect->alpha = 1;
  loss->node().SetActive(false);
  atStake->ShowAmount(reached);
  atBest->ShowAmount(next);
}

void DravikGameControlGroup::ShowCall(std::optional<int> called) {
  for (int i = 0; i < std::ssize(calls); ++i) {
    const Call& call = calls[i];
    Tween::Fade(call.whole, called && *called != i ? 0.4f : 1.0f, 0.15s);
    Tween::Fade(call.light, called == i ? 1.0f : 0.0f, 0.15s);
  }
}

// It can still be told which one it was.
void DravikGameControlGroup::ShowWrongCall() {
  for (const Call& call : calls) Tween::Fade(call.light, 0, 0.3s);
  prospect->alpha = 0;
  // Only the stake was paid: what could have been taken is no minus.
  loss->SetText((atStake->amount() > CurrentBet() ? "" : "−") + atStake->text->text());
  loss->node().SetActive(true);
  Tween::Scale(loss->node(), 1, 0.35s, Ease::OutBack).From(0.5f);
}

// --- Between the rounds

const DravikRoadModel& DravikMainMenu::Road() {
  // The same lookup as in the machine's Setup, so that labels and tosses speak of the same road.
  return ListExtensions::AtNearest(MachineModel().Roads, SelectedBoardIndex());
}

std::vector<std::string> DravikMainMenu::BoardOptionDescriptions() {
  return FirstTexts({"DRAVIK.SINGLE_TOSS", "DRAVIK.SERIES_TOSS"},
                    static_cast<int>(MachineModel().Roads.size()));
}
std::vector<std::string> DravikMainMenu::RiskOptionDescriptions() {
  return FirstTexts({"DRAVIK.ONE_COIN", "DRAVIK.TWO_COINS", "DRAVIK.THREE_COINS"}, RiskOptionCount());
}

void DravikMainMenu::UpdateBoard() {
  MainMenuOf::UpdateBoard();
  UpdateRiskMultiplierLabels();
  PrepareNextRound();
}

// The best that each number of coins can bring.
void DravikMainMenu::UpdateRiskMultiplierLabels() {
  auto* risks = dynamic_cast<UnfoldingSelector*>(ControlGroup().selectionController->riskSelector.get());
  if (!risks) return;
  for (int risk = 0; risk < std::ssize(risks->items()); ++risk) {
    // Multipliers of 1.9, 3.8 and 7.6 along the road give the label "x7.6".
    float best = 0;
    for (int step = 0; step < Road().StepCount(); ++step)
      best = std::max(best, Road().LaneAt(step, risk).Multiplier);
    risks->items()[risk]->multiplierText->SetText(Format("x{0:0.##}", best));
  }
}

// --- A toss

void DravikMainMenu::ShowRoundState() {
  // Passing 0 when nothing can be taken makes ShowRound put the prospect in Collect's place.
  ControlGroup().ShowRound(IsPlayerAwaited(), CanTake() ? CurrentReward() : 0);
  if (IsPlayerAwaited())
    ControlGroup().ShowProspect(RewardFor(ReachedMultiplier()), RewardFor(machine->NextLane().Multiplier));
}

// The call has no part in the draw: the lane alone decides. IsLastStep has to be read here, before
// Spin moves the machine on; in a series of four it is true at step index 3.
BaseStepGameMenu::StepOutcome DravikMainMenu::DrawStep(int) {
  const BaseLaneModel& toss = machine->NextLane();
  return {!toss.DrawDeath(), toss.Multiplier, machine->IsLastStep()};
}

// One coin is enough to prove a call wrong.
Task<> DravikMainMenu::ShowStep(int call, StepOutcome outcome) {
  SpinGame game{.IsDead = !outcome.isPassed, .UserPickedHead = call == kHeads};
  // Risk index 2 gives three coins, the number that the machine has laid out.
  for (int coin = 0; coin <= SelectedRiskIndex(); ++coin) {
    // If heads was called and the toss is lost, the first coin ends on tails and the others on
    // heads.
    const bool isWrong = coin == 0 && game.IsDead;
    game.Coins.push_back({.Duration = Seconds(MachineModel().SpinDuration),
                          .Loops = MachineModel().SpinLoops,
                          .EndsOnHeads = game.UserPickedHead != isWrong});
  }
  ControlGroup().ShowCall(call);
  co_await machine->Spin(std::move(game));
  // Waits for the coins, or it would give the result away.
  TellEnd(RewardOf(outcome));
  if (!outcome.isPassed) ControlGroup().ShowWrongCall();
  co_await UnscaledDelay(1.5s, DestroyToken());
}

// The popup shows what was reached before, which is at least the stake.
void DravikMainMenu::FinishLost(StepOutcome) {
  FinishAndGiveReward(RewardFor(ReachedMultiplier()), ReachedMultiplier(), false);
}

std::function<bool()> DravikMainMenu::GetConditionFor(TutorialType tutorial) {
  if (tutorial != TutorialType::HeadOrTail) return MainMenuOf::GetConditionFor(tutorial);
  // Looked up whenever the condition is asked, so it follows the round; it holds this and must not
  // outlive the menu.
  return [this] { return IsPlayerAwaited(); };
}

}  // namespace gems

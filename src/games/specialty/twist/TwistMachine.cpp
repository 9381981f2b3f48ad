/*
 * Decides a spin at once and then shows it in steps. Draw picks the element and moves the rings of
 * the model, while the views still stand where they were; ShowReel and ShowRings let them catch
 * up, and CompleteSpin makes the machine ready again. They have to be called in that order for
 * each spin. The history of spins serves rewinding alone, and is dropped whenever the rings are
 * set up, collected from or rewound.
 */
#include "games/specialty/twist/TwistMachine.h"

#include "foundation/events/SkillGameEvents.h"
#include "foundation/util/ListExtensions.h"
#include "foundation/util/NumberUtils.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"

namespace gems {
namespace {

constexpr Seconds kClimb = 0.5s, kSpark = 0.28s;

}  // namespace

void TwistMachine::Setup(const TwistModel& model, const TwistSegmentModel& segment, int boardIndex,
                         int riskIndex, bool keepProgress) {
  // Points into the segment, which therefore has to live until the next Setup.
  _risk = &ListExtensions::AtNearest(ListExtensions::AtNearest(segment.Boards, boardIndex).Risks, riskIndex);
  // Each choice has a name of its own: a MinPlayCount of 100 with board 1 and risk 2 gives
  // t_s100_b1_r2.
  _elements = DistributorCreation::CreateCachedRandomDistribution(
      _risk->WinPercentages, model.DistributionSampleCount,
      Format("t_s{0}_b{1}_r{2}", segment.MinPlayCount, boardIndex, riskIndex), 1);
  _history.clear();
  _rings.Configure(*_risk, keepProgress);
  for (int i = 0; i < kTwistRings; ++i) ringViews[i]->ShowModel(_rings.ring(i).model());
  ShowSteps({});
  SetReadyToUse(true);
}

void TwistMachine::ShowSteps(Seconds time) {
  for (int i = 0; i < kTwistRings; ++i) ringViews[i]->ShowSteps(_rings.ring(i).stepIndex(), time);
}

// --- A spin

TwistSpin TwistMachine::Draw(int progress) {
  SetReadyToUse(false);
  IsRunning = true;
  TwistSpin spin{.element = static_cast<ElementType>(_elements->GetValue())};
  _lastElement = spin.element;
  spin.landings = _rings.Spin(spin.element, progress);
  for (int i = 0; i < kTwistRings; ++i) spin.steps[i] = _rings.ring(i).stepIndex();
  _history.push_back(spin);
  return spin;
}

Task<> TwistMachine::ShowReel(const TwistSpin& spin) {
  // They arrive when the rings climb.
  Tween::After(Twister::kSpin + Twister::kAppear - kSpark, {*this, [this, spin] { SendSparks(spin); }});
  return twister->SpinToAsync(spin.element);
}

// A ring that slides back from an instant reward is first seen there.
Task<> TwistMachine::ShowRings(const TwistSpin& spin) {
  // Has to come first, as it reads where the views stand before they move.
  DrawSparksIn(spin);
  const auto landings = spin.landings;
  // With 1, 2 and 1 landings there are two rounds, and in the second only the middle ring moves.
  size_t longest = 0;
  for (const RingLandings& ring : landings) longest = std::max(longest, ring.size());
  for (size_t landing = 0; landing < longest; ++landing) {
    if (landing > 0) co_await Until([this] { return !isRewardLookedAt(); }, DestroyToken());
    bool isMoved = false;
    for (size_t i = 0; i < landings.size(); ++i) {
      if (landing >= landings[i].size()) continue;
      const int step = landings[i][landing].StepIndex;
      isMoved |= ringViews[i]->reached() != step;
      ringViews[i]->ShowSteps(step, kClimb);
    }
    if (isMoved) co_await Delay(kClimb, DestroyToken());
  }
}

void TwistMachine::Swallow(int64_t lost) {
  constexpr float kAbove = 128;
  constexpr Seconds kFalls = 0.35s;
  Node& amount = swallowed->node();
  // An earlier fall that still ran would hide the new amount when it ends.
  KillTweens(amount);
  swallowed->SetText("−" + NumberUtils::ToValue(lost));
  amount.SetAnchoredPosition({0, kAbove});
  amount.SetActive(true);
  Sequence fall;
  fall.Append(Tween::Scale(amount, 1, 0.15s, Ease::OutBack).From(0.4f));
  fall.Wait(0.35s);
  fall.Append(Tween::MoveY(amount, 0, kFalls, Ease::InQuad))
      .Join(Tween::Scale(amount, 0, kFalls, Ease::InQuad));
  fall.Call({amount, [&amount] { amount.SetActive(false); }});
  fall.Id(amount);
}

void TwistMachine::CompleteSpin() {
  IsRunning = _rings.HasProgress();
  SetReadyToUse(true);
  Raise(TwistMachineCompletedEvent{.Result = twister->MiddleItem()});
}

// A planet sends one out to its ring.
void TwistMachine::SendSparks(const TwistSpin& spin) {
  for (size_t i = 0; i < sparks.size(); ++i) {
    // The first landing is the one before any slide back, and each ring needs one, even if it
    // didn't move. A ring going from 2 to 3 steps gets its spark at place 2, since places count
    // from 0.
    const int reached = spin.landings[i].front().StepIndex;
    if (reached > ringViews[i]->reached()) ThrowSpark(i, {}, ringViews[i]->PlaceOf(reached - 1));
  }
}

// A black hole swallows what it takes.
void TwistMachine::DrawSparksIn(const TwistSpin& spin) {
  for (size_t i = 0; i < sparks.size(); ++i) {
    const int reached = ringViews[i]->reached();
    if (spin.landings[i].front().StepIndex < reached) ThrowSpark(i, ringViews[i]->PlaceOf(reached - 1), {});
  }
}

void TwistMachine::ThrowSpark(size_t ring, Vec2 from, Vec2 to) {
  Node& spark = *sparks[ring];
  KillTweens(spark);
  spark.SetAnchoredPosition(from);
  spark.SetActive(true);
  Tween::Move(spark, to, kSpark, Ease::InOutSine).OnComplete({spark, [&spark] { spark.SetActive(false); }});
}

void TwistMachine::StartOver(PayoutType payout) {
  _history.clear();
  _rings.StartOver(payout);
  ShowSteps(kClimb);
  IsRunning = _rings.HasProgress();
}

// With spins A and B behind it, it returns to where A ended. The history is emptied, so two more
// spins are needed before the next rewind. The rings are put back ahead of the only wait, which is
// for the reel.
Task<> TwistMachine::Rewind() {
  if (_history.size() < 2) co_return;
  const TwistSpin before = _history[_history.size() - 2];
  _history.clear();
  _rings.Restore(before.landings);
  ShowSteps(kClimb);
  co_await twister->SpinToAsync(before.element);
}

}  // namespace gems

/*
 * Turns each chip that falls into a gate into several, for as long as the gate's time lasts. Setup
 * places the gate, waits for it to widen, then enables its trigger and starts the clock. OnUpdate
 * follows the clock and starts Close at its end, which waits for chips that are still due or
 * falling before it switches the node off; that brings OnDisable, which resets the state and tells
 * onGateClosed. The waiting methods share _chipsToRelease and the token of _use, so cancelling
 * _use ends what one use has begun before the next starts.
 */
#include "games/drop/plinko/MultiplyGate.h"

#include <algorithm>

#include "games/drop/plinko/PegGroupFinder.h"
#include "games/drop/plinko/PlinkoBoard.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kHeight = 60;

// Tells the gate what falls in.
class GateOpening : public Component, public ITriggerListener {
 public:
  Ref<MultiplyGate> gate;

  void OnTriggerEnter(const Touching& touching) override {
    auto* chip = touching.other.Get<PlinkoChip>();
    if (!chip) return;
    const Vec2 contact = Get<BoxCollider>()->NearestPoint(chip->node().ToCanvas() * Vec2{});
    // One and a half chip widths: for a chip 40 wide this passes 60, and the new chips start up to
    // 30 to either side of the contact.
    gate->TryMultiplyAsync(contact, chip->node().Width() * 1.5f, *chip).Forget();
  }
};

}  // namespace

// --- Opening and closing

Task<> MultiplyGate::Setup(int64_t durationMs, int multiplier, std::vector<Ref<Peg>> coveredPegs,
                           float chipRadius, float pegRadius, float spacing) {
  // Taken before the first wait, because OnDisable puts another source into _use.
  const CancellationToken token = _use.token();
  _multiplier = multiplier;
  _chipRadius = chipRadius;
  _coveredPegs = std::move(coveredPegs);
  multiplierText->SetText(std::to_string(multiplier + 1) + "x");  // the chip that falls in goes on, too
  fillImage->share = 1;
  // Reads the member, since the parameter has already been moved from.
  node().SetWorldPosition(PegGroupFinder::CalculateCenterPositionByEdges(_coveredPegs));
  PhysicalChipSpawner::Setup(static_cast<int>(_coveredPegs.size()), -pegRadius, spacing);
  co_await Delay(kWidening, token);

  const Vec2 size = node().Size();
  // Leaves out a peg's radius at either end. With a height of 60 the box is 15 high and lies from
  // 7.5 to 22.5 below the middle.
  opening->size = {size.x - 2 * pegRadius, size.y / 4};
  opening->node().SetAnchoredPosition({0, -size.y / 4});
  opening->SetEnabled(true);
  // Started after the widening, so that wait costs the gate none of its time.
  _time.Start(durationMs);
}

void MultiplyGate::OnUpdate() {
  PhysicalChipSpawner::OnUpdate();
  if (!_time.IsRunning()) return;
  const bool isOver = _time.Pass();
  fillImage->share = _time.Share();
  if (isOver) Close().Forget();
}

// Its chips lie below its node and must land before that is switched off.
Task<> MultiplyGate::Close() {
  const CancellationToken token = _use.token();
  // Keeps further chips out, while releases that are already under way go on.
  opening->SetEnabled(false);
  co_await Tween::Scale(container, 0, 0.2s, Ease::InBack).Await(token);
  // Both parts are needed: between two releases no chip may be falling although more are due.
  co_await Until([this] { return _chipsToRelease == 0 && !IsRunning(); }, token);
  node().SetActive(false);
}

// When only the screen is hidden, it goes on later.
void MultiplyGate::OnDisable() {
  if (node().active()) return;
  // Puts in a fresh source first, so the next Setup gets a token that is not cancelled.
  std::exchange(_use, {}).Cancel();
  _time.Stop();
  // A cancelled release loop does not get to count down its remaining chips.
  _chipsToRelease = 0;
  _coveredPegs.clear();
  opening->SetEnabled(false);
  KillTweens(container);
  container->SetScale(1);
  // Emptied before the call, so listeners hear of one closing and have to be added again for the
  // next use.
  std::exchange(onGateClosed, {})();
}

// --- Multiplying

Task<> MultiplyGate::TryMultiplyAsync(Vec2 contactPoint, float chipWidth, PlinkoChip& chip) {
  if (std::ranges::count(chip.passedGateIds, id())) co_return;
  chip.passedGateIds.push_back(id());
  AnimateCollision();

  const CancellationToken token = _use.token();
  // Read before the first wait; the loop then no longer depends on what becomes of the chip.
  const int64_t bet = chip.stake.bet;
  const float across = node().PointFromWorld(contactPoint / kUnitsPerWorld).x;
  // Counted in full at once: two chips that enter a gate of multiplier 2 make 4, and Close waits
  // for both loops.
  _chipsToRelease += _multiplier;
  for (int i = 0; i < _multiplier; ++i) {
    FeedbackManager::Provider().Feed(HapticPreset::SoftImpact);
    co_await Delay(0.025s, token);
    Release({across + Random::Default().Between(-chipWidth / 2, chipWidth / 2), 0}, bet);
    --_chipsToRelease;
  }
}

void MultiplyGate::Release(Vec2 at, int64_t bet) {
  PhysicalPlinkoChip& chip = GetChip();
  chip.stake = {.bet = bet};
  chip.Setup(_chipRadius, at);
}

void MultiplyGate::AnimateCollision() {
  Node& text = multiplierText->node();
  // Ends running tweens at their final values, so that chips in quick succession do not add up to
  // a lasting shift.
  CompleteTweens(text);
  CompleteTweens(shineImage);
  Tween::PunchScale(text, 1, 0.5s, {.vibrato = 1});
  Tween::PunchPosition(text, {0, -10}, 0.5s, {.vibrato = 1});
  Tween::Fade(shineImage, 1, 0.125s).Loops(2, Loop::BackAndForth);
}

// --- How it looks

void BuildMultiplyGate(Node& node, PlinkoLook look) {
  node.SetSize({kHeight, kHeight});
  auto& gate = node.Add<MultiplyGate>();
  gate.container = node.AddChild("Container", Stretch{});
  Node& body = gate.container->AddChild("Body", Stretch{});
  Dress(body, Panel::kPill, [](const Mood& mood) {
    return Panel::Layers{Bodies::Shine(mood.light, 0, 60, 0),
                         {.fill = Mix(mood.deep, Color::Black(), 0.4f), .shift = {0, -7}},
                         {.fill = {Mix(mood.deep, mood.light, 0.4f), Mix(mood.deep, mood.light, 0.95f)}}};
  }).touchable = false;
  Node& shine = gate.container->AddChild("Shine", Stretch::All(-10));
  gate.shineImage = Dress(shine, Panel::kPill, [](const Mood&) {
    return Panel::Layers{Bodies::Shine(Warm::Deep, 0, 50, 0),
                         {.fill = Warm::Core.WithAlpha(0.7f), .inset = Stretch::All(10)}};
  });
  gate.shineImage->touchable = false;
  gate.shineImage->color.a = 0;
  gate.fillImage = gate.container->AddChild("Time", Stretch::All(2)).Add<TimeRing>();
  gate.multiplierText =
      Label(*gate.container, Place::Center({}, {110, kHeight}), "", Type::Value.Sized(42).Outlined(5));

  Node& opening = node.AddChild("Opening", Place::Center({}, {kHeight, kHeight}));
  gate.opening = opening.Add<BoxCollider>();
  gate.opening->isTrigger = true;
  gate.opening->kind = PlinkoKind::Gate;
  gate.opening->touches = PlinkoKind::Bit(PlinkoKind::Chip);
  gate.opening->SetEnabled(false);
  opening.Add<GateOpening>().gate = gate;

  // Built under the node and not the container, which Close shrinks to nothing while chips may
  // still fall.
  gate.chip =
      node.Build("Chip", [look](Node& chip) { BuildFallingChip(chip, look); }).Get<PhysicalPlinkoChip>();
  gate.chip->node().SetActive(false);
}

}  // namespace gems

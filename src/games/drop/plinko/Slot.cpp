/*
 * Keeps a slot's worth, text, battery and animations in step. A landing chip leaves its stake
 * here, adds to the charge and is announced by an event, whose listeners read stake and multiplier
 * from the slot. With a bonus the state goes from Charging to ChargeCompleted, by a video to
 * Fewer, and after its time back to Charging; a shield sets it to None for as long as it lasts.
 * Retyping, landing and shield all move the same background, so each has to end or respect the
 * others' tweens.
 */
#include "games/drop/plinko/Slot.h"

#include <algorithm>
#include <cmath>

#include "foundation/events/PlayEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "platform/app/Clock.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Bodies.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

std::string MultiplierText(float multiplier) { return Format("{0:0.#}", multiplier); }

// A lantern: lit from below, and the brighter its colour, the more light it throws.
Panel::Layers Lantern(Color color) {
  const bool isBright = color.r > 0.95f;
  const Color top = color * (isBright ? Color{1, 0.75f, 0.48f} : Color{0.76f, 0.74f, 0.78f});
  // Only colours with more red than blue throw light. {1, 0.6, 0.2} has a mean of 0.6, which gives
  // (0.6 - 0.33) * 1.6 = 0.43; at a mean of 0.33 or less there is no glow layer.
  const float light = color.r > color.b ? Clamp01(((color.r + color.g + color.b) / 3 - 0.33f) * 1.6f) : 0;
  Panel::Layers layers;
  if (light > 0) {
    layers.push_back({.kind = Panel::Soft,
                      .fill = Warm::Deep.WithAlpha(0.6f * light),
                      .shift = {0, -6},
                      .blur = 44,
                      .additive = true});
  }
  layers.push_back({.fill = Mix(top, Color::Black(), 0.55f), .shift = {0, -8}});
  layers.push_back({.fill = {top, color}});
  layers.push_back(Bodies::Rim(Color::White(), 0.15f, 0.55f));
  return layers;
}

}  // namespace

// --- What it is worth

float Slot::Multiplier() const { return _shieldActive ? Configs()->ShieldModel.Threshold : _multiplier; }

// A boost's override comes before the configured effect. Configured numbers outside -1 to 3 count
// as None, so a 7 isn't cast to an effect that doesn't exist.
gems::EffectType Slot::EffectType() const {
  if (EffectOverride) return *EffectOverride;
  const bool isKnown = _model.EffectType >= -1 && _model.EffectType <= 3;
  return isKnown ? static_cast<gems::EffectType>(_model.EffectType) : gems::EffectType::None;
}

void Slot::Setup(const SlotModel& slotModel, Seconds delay) {
  _animationDelay = delay;
  UpdateSlotData(slotModel);
}

// Begins the charge from zero for a slot with a bonus, even if a video's boost was running. Under
// a shield it stays at None, and charging begins when the shield is gone.
void Slot::UpdateSlotData(const SlotModel& slotModel) {
  _model = slotModel;
  SetMultiplierText(_model.Multiplier, false);
  if (_model.Bonus) promise->SetText("x" + MultiplierText(_model.Bonus->BonusMultiplier));
  SetChargeState(_model.Bonus && !_shieldActive ? ChargeState::Charging : ChargeState::None);
}

void Slot::SetColor(gems::Color slotColor, gems::Color textColor) {
  _color = slotColor;
  face->layers = Lantern(slotColor);
  _textColor = textColor;
  text->paint.color = textColor;
}

// The value is set before the text, because EndRetyping writes whatever _multiplier holds. A
// running animation must end first here, or it would type its old words over the new ones.
void Slot::SetMultiplierText(float multiplier, bool isAnimated, Seconds delay) {
  _multiplier = multiplier;
  if (isAnimated) {
    RetypeText(MultiplierText(multiplier), delay).Forget();
  } else {
    EndRetyping();
    text->SetText(MultiplierText(multiplier));
  }
}

Task<> Slot::RetypeText(std::string words, Seconds delay) {
  EndRetyping();
  // Set only after EndRetyping, which clears it; the token likewise has to come from the fresh
  // source that EndRetyping may have put in place.
  _isRetyping = true;
  const CancellationToken token = _retyping.token();
  co_await RealDelay(delay, token);
  canvas->ownOrder = true;  // above its neighbours
  co_await Tween::Scale(background, 1.5f, 0.3s, Ease::OutBack).Delay(0.5s).Await(token);
  // The typing isn't awaited: it runs during the half second before the box shrinks, and
  // EndRetyping writes the full text at the end.
  Tween::Type(text, std::move(words), 0.05s);
  co_await Tween::Scale(background, 1, 0.3s, Ease::InBack).Delay(0.5s).Await(token);
  EndRetyping();
}

// Serves both as the normal end and as the way to break off. A second call does nothing, since the
// flag is already down. Broken off halfway, the text jumps to the new multiplier and the box to
// its normal size.
void Slot::EndRetyping() {
  if (!std::exchange(_isRetyping, false)) return;
  // A cancelled source stays cancelled, so the next retyping needs a new one.
  std::exchange(_retyping, {}).Cancel();
  KillTweens(text);
  KillTweens(background);
  background->SetScale(1);
  canvas->ownOrder = false;
  text->SetText(MultiplierText(_multiplier));
}

// --- A chip lands

void Slot::OnCollisionEnter(const Touching& touching) {
  auto* chip = touching.other.Get<PlinkoChip>();
  if (!chip || !chip->node().active()) return;
  // Stored before the event is raised, because listeners ask for it through CollectedStake. The
  // next chip overwrites it.
  _collectedStake = chip->stake;
  // Off the board at once: in the gap between two slots it touches both.
  chip->node().SetActive(false);

  if (_state != ChargeState::None) SetCurrentCharge(_currentCharge + 1);
  AnimateCollision(EffectType() != gems::EffectType::Default && EffectType() != gems::EffectType::None);
  Raise(SlotCollectedChipEvent{.Slot = *this});
  if (_model.Shake) Raise(ShakeRequestEvent{.Model = *_model.Shake});
}

// Under a shield the background is scaled to 0, so a landing has to move the shield instead.
Node& Slot::AnimatingRect() const { return _shieldActive ? shield->node() : *background; }

// It sinks under the chip; a win also makes it swell and flare.
void Slot::AnimateCollision(bool isWin) {
  // Retyping is scaling the background itself; completing its tweens or punching the box would
  // disturb that.
  if (_isRetyping) return;
  Node& rect = AnimatingRect();
  // Completed, not killed: a punch stopped halfway would leave the box off its place, and the next
  // one would start from there.
  CompleteTweens(rect);
  Tween::PunchPosition(rect, {0, -12}, 0.24s, {.vibrato = 1, .elasticity = 0});
  if (isWin) Tween::PunchScale(rect, 0.35f, 0.4s, {.vibrato = 1, .elasticity = 0.2f});
  KillTweens(shine);
  Tween::Fade(shine, 0, 0.4s, Ease::InSine).From(isWin ? 1 : 0.12f);
}

// --- Charging

void Slot::SetCurrentCharge(int charge) {
  // Chips that land after the battery is full, or while the boost runs, don't count.
  if (_state != ChargeState::Charging) return;
  _currentCharge = charge;
  // At least 1, so that a count of 0 doesn't divide by zero. With 5 chips needed, the third fills
  // 0.6 of the battery.
  const int full = std::max(1, _model.Bonus->ChargeCount);
  const float share = static_cast<float>(charge) / static_cast<float>(full);
  Tween::Scale(chargeFill, Vec2{Clamp01(share), 1}, 0.1s, Ease::OutQuad);
  // The charge grows by one from 0, so it meets the full count exactly.
  if (charge == full) SetChargeState(ChargeState::ChargeCompleted);
}

void Slot::SetChargeState(ChargeState state) {
  // The previous state decides whether the battery appears or vanishes; going from Fewer back to
  // Charging leaves it standing.
  const ChargeState previous = std::exchange(_state, state);
  chargeStates.Set(state);
  switch (state) {
    case ChargeState::None:
      if (previous != ChargeState::None) AnimateBattery(false);
      break;
    case ChargeState::Charging:
      _currentCharge = 0;
      // The last chip's tween may still be filling the bar and would undo the zero below.
      KillTweens(chargeFill);
      ShowCharge(0);
      // Takes back the raised multiplier after a boost.
      SetMultiplierText(_model.Multiplier, false);
      if (previous == ChargeState::None) AnimateBattery(true);
      break;
    case ChargeState::ChargeCompleted: ShowTooltipOnce(); break;
    case ChargeState::Fewer:
      // The product below starts from the current multiplier, so entering this state twice without
      // Charging in between would multiply twice.
      _fewerSince = Clock::Get().Time();
      // To tenths, as it is written: 0.9 times 3 would be 2.6999998.
      SetMultiplierText(std::round(_multiplier * _model.Bonus->BonusMultiplier * 10) / 10, false);
      break;
  }
}

// The boost runs out.
void Slot::OnUpdate() {
  if (_state != ChargeState::Fewer) return;
  // With a FewerTime of 8, the bar stands at 0.25 after 6 seconds. The lower bound keeps a time of
  // 0 from dividing by zero.
  const float left = 1 - (Clock::Get().Time() - _fewerSince) / std::max(0.001f, _model.Bonus->FewerTime);
  ShowCharge(left);
  if (left <= 0) SetChargeState(ChargeState::Charging);
}

void Slot::ShowTooltipOnce() {
  // The order matters: while the tutorial plays, the flag isn't touched, so the tooltip can still
  // come at a later charge.
  if (TutorialService().IsPlaying(TutorialType::BasketWithAds) || std::exchange(_isToolTipShown, true))
    return;
  TooltipManager::ShowTooltip({.Message = Localized("PLINKO.REWARDED_SLOT_TOOLTIP"),
                               .Target = rewardedBtn->node(),
                               .Placement = Tooltip::Placement::Bottom,
                               .ShowTime = 5s,
                               .Offset = 20,
                               .Size = {680, 70},
                               .EndsWithTouch = true});
}

void Slot::AnimateBattery(bool show) {
  Tween::Scale(battery, show ? 1 : 0, 1s, show ? Ease::OutBack : Ease::InBack).From(show ? 0 : 1);
  Tween::Fade(batteryGroup, show ? 1 : 0, 1s).From(show ? 0 : 1);
}

// --- The shield

void Slot::OnShieldStateChanged(const ShieldStateChangedEvent& change) {
  // Slots hear of all shields and pick theirs by index. A shield that merely gets more time
  // changes nothing here.
  if (change.Id != Index() || change.IsActive == _shieldActive) return;
  _shieldActive = change.IsActive;
  // Has to come before the scaling, since it sets the background back to full size.
  EndRetyping();
  CompleteTweens(background);
  Tween::Scale(background, change.IsActive ? 0 : 1, 0.3s, Ease::InBack);
  SetChargeState(!change.IsActive && _model.Bonus ? ChargeState::Charging : ChargeState::None);
}

// --- Coming and going

void Slot::OnEnable() {
  Subscribe(&Slot::OnShieldStateChanged);
  Hear(rewardedBtn->VideoCompleted, &Slot::OnRewardedCompleted);
  AnimateIn();
}

// Starts 100 below its place and invisible, then waits for the delay, which Setup must have stored
// before the slot is enabled.
void Slot::AnimateIn() {
  background->SetAnchoredPosition({0, -100});
  backgroundGroup->alpha = 0;
  Tween::Fade(backgroundGroup, 1, 0.5s).Delay(_animationDelay);
  Tween::MoveY(background, 0, 0.5s, {Ease::OutBack, 0.75f}).Delay(_animationDelay);
}

// A pooled slot comes back on another board, where nothing of this one may go on. When only the screen is
// hidden, a video's boost goes on later.
void Slot::OnDisable() {
  EndRetyping();
  KillTweens(background);
  _currentCharge = 0;
  // Set directly and not through SetChargeState, which would start the battery's animation on a
  // slot that is going away.
  _state = ChargeState::None;
  chargeStates.Set(ChargeState::None);
  if (!node().active()) {
    _shieldActive = false;
    shield->node().SetActive(false);
    EffectOverride.reset();
  }
  // EndRetyping may have set the scale to 1. A slot still under its shield, hidden only with the
  // screen, must keep its box at 0.
  background->SetScale(_shieldActive ? 0 : 1);
}

}  // namespace gems

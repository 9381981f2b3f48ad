#pragma once

#include <optional>

#include "foundation/states/StateBy.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "games/drop/plinko/PlinkoChip.h"
#include "games/drop/plinko/Shield.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Panel.h"
#include "shell/config/SlotModel.h"
#include "ui/effects/EffectType.h"

namespace gems {

// A box under the pegs: takes the chips that reach it, and tells what they are worth. Some can be charged by
// chips; a video then makes them pay more for a while. Boosts of the board change it from outside.
class Slot : public TarvoBehaviour, public ICollisionListener {
 public:
  enum class ChargeState { None, Charging, ChargeCompleted, Fewer };

  // --- The template
  Ref<BoxCollider> body;
  Ref<Node> background;  // everything but the shield
  Ref<CanvasGroup> backgroundGroup;
  Ref<Panel> face;
  Ref<Text> text;
  Ref<Graphic> shine;  // flares when a chip lands
  Ref<Node> battery;
  Ref<CanvasGroup> batteryGroup;
  Ref<Node> chargeFill;  // as long as the battery is full
  Ref<BaseRewardedVideoBtn> rewardedBtn;
  Ref<Text> promise;  // what its video multiplies the slot with
  StateBy<ChargeState> chargeStates;
  Ref<gems::Shield> shield;
  Ref<Node> fillOverlay, lights;  // of the jackpot
  Ref<gems::Canvas> canvas;

  // Set by a boost while it lasts.
  std::optional<gems::EffectType> EffectOverride;

  // The appear animation begins after the delay; set before the slot is switched on.
  void Setup(const SlotModel& slotModel, Seconds delay);
  void UpdateSlotData(const SlotModel& slotModel);
  void SetColor(gems::Color slotColor, gems::Color textColor);
  // What it pays changes at once; the text follows, typed letter by letter when animated.
  void SetMultiplierText(float multiplier, bool isAnimated, Seconds delay = 0s);
  void SetChargeState(ChargeState state);

  // What a chip that lands now is worth.
  float Multiplier() const;
  gems::EffectType EffectType() const;
  int Index() const { return _index; }
  void SetIndex(int index) { _index = index; }
  const SlotModel& Model() const { return _model; }
  ChargeState CurrentChargeState() const { return _state; }
  int CurrentCharge() const { return _currentCharge; }
  bool BonusActive() const { return _model.Bonus.has_value(); }
  bool BonusInProgress() const { return _state == ChargeState::Fewer; }
  bool IsShielded() const { return _shieldActive; }
  gems::Color Color() const { return _color; }
  gems::Color TextColor() const { return _textColor; }
  // Of the chip whose landing is being announced.
  const ChipStake& CollectedStake() const { return _collectedStake; }

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnCollisionEnter(const Touching& touching) override;

 private:
  void OnShieldStateChanged(const struct ShieldStateChangedEvent& change);
  void OnRewardedCompleted() { SetChargeState(ChargeState::Fewer); }
  void SetCurrentCharge(int charge);
  void ShowCharge(float share) { chargeFill->SetScale({Clamp01(share), 1}); }
  void AnimateIn();
  void AnimateCollision(bool isWin);
  void AnimateBattery(bool show);
  void ShowTooltipOnce();
  Node& AnimatingRect() const;
  Task<> RetypeText(std::string words, Seconds delay);
  void EndRetyping();

  SlotModel _model;
  int _index = 0;
  float _multiplier = 0;
  gems::Color _color, _textColor;
  Seconds _animationDelay{0};
  ChargeState _state = ChargeState::None;
  int _currentCharge = 0;
  float _fewerSince = 0;  // game time
  bool _isToolTipShown = false;
  bool _isRetyping = false;
  CancellationSource _retyping;
  bool _shieldActive = false;
  ChipStake _collectedStake;
};

}  // namespace gems

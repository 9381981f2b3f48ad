/*
 * A routine waits for the provider's delay, puts a pointer on the node that the provider names,
 * and takes it away when the target changes or the player presses another control. While the
 * pointer shows, _target is set, and both OnTouched and Postpone go by that.
 */
#include "tutorial/core/ClickAssist.h"

#include "platform/canvas/HitTest.h"
#include "platform/canvas/touch/TouchInput.h"
#include "platform/controls/Control.h"

namespace gems {

void ClickAssist::OnEnable() { Hear(TouchInput::Get().onDown, &ClickAssist::OnTouched); }

void ClickAssist::OnDisable() { End(); }

void ClickAssist::Begin(IClickAssistProvider& provider) {
  // End clears _provider, so it has to come before the new one is stored.
  End();
  _provider = provider;
  _reminder = StartRoutine(Remind());
}

void ClickAssist::End() {
  _reminder.Stop();
  Hide();
  _provider = nullptr;
}

void ClickAssist::Postpone() {
  if (_provider && !_target) Begin(*_provider);
}

Routine ClickAssist::Remind() {
  Seconds delay = _provider->inactivityDelay;
  while (true) {
    co_yield UnscaledTime{delay};
    if (!_provider) co_return;
    delay = _provider->inactivityDelay;
    _target = FindTarget();
    if (!_target) continue;

    _isDeclined = false;
    _pointer = AddPointer(
        *pointerParent, _target,
        _provider->IsPointedAtFromAbove() ? PointerArgs::FromAbove(*_target) : PointerArgs::On(*_target));
    co_yield [this] { return _isDeclined || !_target || FindTarget() != _target; };
    Hide();
    // A declined hint lengthens the next wait only: with an inactivityDelay of 5 and a repeatDelay
    // of 10 seconds the hand returns after 15, and then the delay is read afresh as 5.
    if (_isDeclined && _provider) delay += _provider->repeatDelay;
  }
}

Ref<Node> ClickAssist::FindTarget() const {
  if (!_provider || TutorialService().IsTutorialActive()) return nullptr;
  const Ref<Node> target = _provider->GetHintTarget();
  const bool isInReach =
      target && target->activeInHierarchy() && TouchInput::Get().TapTargetOf(*target).reached;
  return isInReach ? target : nullptr;
}

void ClickAssist::Hide() {
  if (_pointer) _pointer->node().Destroy();
  _target = nullptr;
}

// Whoever presses another button knows what to do; a finger that rests on the background doesn't.
void ClickAssist::OnTouched(const Touch& touch) {
  if (!_target) return;
  const Node* hit = HitTest(touch.position);
  if (!hit || hit->IsInside(*_target) || !hit->GetInParents<Control>()) return;
  _isDeclined = true;
}

}  // namespace gems

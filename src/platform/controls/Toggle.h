#pragma once

#include "platform/controls/Control.h"
#include "platform/objects/Delegate.h"

namespace gems {

// A switch that stays on or off.
class Toggle : public Control, public ITouchClick {
 public:
  Ref<Node> shownWhenOn, shownWhenOff;
  Delegate<bool> onChanged;
  // For its look: also raised by quiet changes.
  Delegate<bool> onShown;

  bool isOn() const { return _isOn; }
  void Set(bool on);
  void SetQuietly(bool on);

  void OnTouchClick(const Touch& touch) override;
  void OnEnable() override;

 private:
  void ShowValue();

  bool _isOn = false;
};

}  // namespace gems

#pragma once

#include "platform/controls/Control.h"
#include "platform/objects/Delegate.h"

namespace gems {

class Button : public Control, public ITouchClick {
 public:
  Delegate<> onClick;

  // As if it had been tapped; does nothing while it is not usable.
  void Click();

  void OnTouchClick(const Touch& touch) override;
};

}  // namespace gems

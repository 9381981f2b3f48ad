#pragma once

#include "frame/controls/BaseOfPopover.h"
#include "frame/selection/ButtonGroupSelector.h"
#include "platform/controls/ScrollView.h"

namespace gems {

// Shows only what is chosen. A tap unfolds all options in a list above it, which begins with the chosen one
// in view.
class UnfoldingSelector : public ButtonGroupSelector {
 public:
  Ref<BaseOfPopover> popover;
  Ref<ScrollView> scrollRect;
  float maxHeight = 640;

  void Unfold();
  void Fold() { popover->Hide(); }
  void Toggle() { popover->IsOnScreen() ? Fold() : Unfold(); }

  void Choose(int index) override;

 protected:
  void OnRewardedVideoEnded(bool isSuccess) override;
};

}  // namespace gems

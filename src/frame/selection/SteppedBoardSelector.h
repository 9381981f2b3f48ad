#pragma once

#include "frame/selection/ButtonGroupSelector.h"
#include "platform/controls/Slider.h"
#include "ui/widgets/SliderEventRelay.h"

namespace gems {

// A slider with a stop for each option, in line with the options' buttons. Behind the unlocked ones it comes
// to rest on the first locked one, and that one's video begins.
class SteppedBoardSelector : public ButtonGroupSelector {
 public:
  Ref<Slider> slider;
  Ref<SliderEventRelay> relay;  // on the slider

  void Setup(Options options) override;

  void OnCreate() override;

 protected:
  void OnRewardedVideoEnded(bool isSuccess) override;

 private:
  void OnSliderValueChanged(float value);
  void OnHandleRelease();
  void AdjustSliderArea();
};

}  // namespace gems

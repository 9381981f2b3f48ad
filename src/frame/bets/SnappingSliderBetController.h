#pragma once

#include "frame/bets/BetControllerBase.h"
#include "frame/bets/SnappingSlider.h"
#include "platform/canvas/Text.h"

namespace gems {

// Picks the bet with a slider that has a stop for each. All bets are free here.
class SnappingSliderBetController : public BetControllerBase {
 public:
  Ref<SnappingSlider> snappingSlider;
  Ref<Text> valueText;
  bool showIntermediateValues = true;  // while the handle is between two bets

  void OnCreate() override;

 protected:
  void PrepareItems(int selectedIndex) override;
  void OnBetIndexChanged(int index) override;

 private:
  void OnStopChanged(int index);
  void OnSliderValueChanged(float value);
  int64_t InterpolateBet(float value) const;
};

}  // namespace gems

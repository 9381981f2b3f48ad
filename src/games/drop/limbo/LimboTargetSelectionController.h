#pragma once

#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "games/drop/limbo/LimboModel.h"
#include "platform/canvas/Text.h"
#include "platform/controls/Button.h"
#include "ui/widgets/PagingController.h"

namespace gems {

// Steps through the multipliers that the player may aim at.
class LimboTargetSelectionController : public TarvoBehaviour {
 public:
  Ref<PagingController> pagingController;
  Ref<Text> targetText;
  Ref<Button> minusButton, plusButton;

  Delegate<float> onTargetChanged;

  // Begins at the lowest.
  void Configure(float maxTarget, const std::vector<LimboRangeStepModel>& rangeSteps);
  float CurrentTarget() const { return _values.empty() ? 0 : _values[_index]; }

  void OnEnable() override;

 private:
  void OnPageChanged(int index);

  std::vector<float> _values;
  int _index = 0;
};

}  // namespace gems

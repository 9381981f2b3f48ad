/*
 * Maps the pages of a pager to target multipliers. Configure fills the values before it sets up
 * the pager; each page change then shows a target, locks the buttons at the ends and passes the
 * target on.
 */
#include "games/drop/limbo/LimboTargetSelectionController.h"

#include <algorithm>

#include "platform/data/Format.h"

namespace gems {

void LimboTargetSelectionController::OnEnable() {
  Hear(pagingController->onPageChanged, &LimboTargetSelectionController::OnPageChanged);
}

void LimboTargetSelectionController::Configure(float maxTarget,
                                               const std::vector<LimboRangeStepModel>& rangeSteps) {
  _values = CreateTargetValues(maxTarget, rangeSteps);
  pagingController->Setup(static_cast<int>(_values.size()), PagingController::TransitionType::Limited, 0);
}

void LimboTargetSelectionController::OnPageChanged(int index) {
  // Without values last would be -1, and clamp needs a range that is not reversed.
  if (_values.empty()) return;
  const int last = static_cast<int>(_values.size()) - 1;
  _index = std::clamp(index, 0, last);
  targetText->SetText(Format("x{0:0.##}", CurrentTarget()));
  minusButton->interactable = _index > 0;
  plusButton->interactable = _index < last;
  onTargetChanged(CurrentTarget());
}

}  // namespace gems

#pragma once

#include <vector>

#include "foundation/pooling/ObjectPool.h"
#include "ui/widgets/DynamicProgressBar.h"
#include "ui/widgets/ProgressBarItem.h"

namespace gems {

// A bar with a marker for each step of a way, the last one at its end.
class SteppedDynamicProgressBar : public DynamicProgressBar {
 public:
  Ref<ProgressBarItem> stepTemplate;
  Ref<Node> itemContainer;

  // What each step pays. None of them is passed yet.
  void Setup(const std::vector<float>& multipliers);
  // Steps count from 0; one that isn't there is ignored.
  void UpdateStep(int index, ProgressState state, ProgressBarItem::CoinResultState coinResult);

 private:
  ObjectPool<ProgressBarItem> _pool;
  std::vector<Ref<ProgressBarItem>> _activeItems;
};

SteppedDynamicProgressBar& AddStepBar(Node& parent, const Place& place);

}  // namespace gems

#pragma once

#include <vector>

#include "foundation/pooling/ObjectPool.h"
#include "foundation/states/StateBy.h"
#include "platform/canvas/Text.h"
#include "platform/controls/ScrollView.h"

namespace gems {

enum class ForgeMultiplierState { Upcoming, Current, Passed };

class ForgeMultiplierItem : public Component {
 public:
  std::vector<Ref<Text>> multiplierTexts;  // one on each look
  StateBy<ForgeMultiplierState> itemState;

  void Setup(float multiplier);
};

// What each blow is worth, in a row. In a long one, those that come next are in view.
class ForgeMultiplierDisplay : public Component {
 public:
  Ref<ScrollView> scrollRect;
  Ref<ForgeMultiplierItem> itemTemplate;

  void Setup(const std::vector<float>& multipliers);
  void Progress();
  // What was reached is worth nothing any more.
  void Lose();

  void OnRectChanged() override { Arrange(); }

 private:
  void Arrange();
  void ScrollTo(int index, Seconds time);

  ObjectPool<ForgeMultiplierItem> _pool;
  std::vector<Ref<ForgeMultiplierItem>> _items;
  float _gap = 0;
  int _earnedIndex = -1;  // none yet
};

// Across the whole screen.
ForgeMultiplierDisplay& AddForgeMultipliers(Node& screen, float bottom);

}  // namespace gems

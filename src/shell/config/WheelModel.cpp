/*
 * Draws a slice of the wheel by weight and numbers the slices by their place in the list.
 */
#include "shell/config/WheelModel.h"

#include <algorithm>
#include <stdexcept>

#include "platform/base/Random.h"

namespace gems {

const FortuneWheelItemModel& WheelModel::Run() const {
  if (Items.empty()) throw std::logic_error("FortuneWheel has no items.");
  int64_t total = 0;
  for (const FortuneWheelItemModel& item : Items) total += std::max(0, item.Chance);
  if (total == 0) throw std::logic_error("Total chance must be greater than zero.");

  // Weights 1, 0 and 3 make 4: a draw of 0 ends on the first slice, 1 to 3 on the third.
  int64_t left = Random::Default().Whole<int64_t>(0, total);
  for (const FortuneWheelItemModel& item : Items) {
    left -= std::max(0, item.Chance);
    if (left < 0) return item;
  }
  return Items.back();
}

void WheelModel::Validate() {
  for (int i = 0; i < std::ssize(Items); ++i) Items[i].Index = i;
}

}  // namespace gems

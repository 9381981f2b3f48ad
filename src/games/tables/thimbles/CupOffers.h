#pragma once

#include "frame/features/RewardedFeatureButton.h"

namespace gems {

// The buttons under the table that lead to what a video gives in the middle of a round, and the screens they
// lead to.
RewardedFeatureButton& AddRemoveCup(Node& row);
RewardedFeatureButton& AddMultiSelect(Node& row);

}  // namespace gems

/*
 * Settles shots while the keeper is frozen: a point scores unless its id is among the exceptions.
 */
#include "games/specialty/brennel/FreezeController.h"

#include <algorithm>

#include "foundation/util/EnumerableUtils.h"
#include "shell/config/GameConfigs.h"

namespace gems {

const TimedFeatureModel& FreezeController::Model() const { return Configs()->FreezeModel; }

bool FreezeController::IsException(int id) const {
  return std::ranges::count(exceptionShootPointIds, id) > 0;
}

Ref<ShootPoint> FreezeController::SelectShootPoint(const std::vector<Ref<ShootPoint>>& activePoints) const {
  std::vector<Ref<ShootPoint>> open;
  for (const auto& point : activePoints) {
    if (ResolveIsGoal(*point)) open.push_back(point);
  }
  // With points 5 and 7 active and 5 an exception, only 7 is open. If every active point is an
  // exception, one of them is picked all the same, and the shot misses.
  return EnumerableUtils::PickRandom(open.empty() ? activePoints : open);
}

}  // namespace gems

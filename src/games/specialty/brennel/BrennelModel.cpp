/*
 * Refuses a risk that has no points to shoot at, or two with the same id, which would share one
 * place on the goal.
 */
#include "games/specialty/brennel/BrennelModel.h"

#include <set>

namespace gems {

void BrennelRiskModel::Validate() const {
  if (ShootPoints.empty()) throw std::runtime_error("a risk without points");
  std::set<int> ids;
  for (const ShootPointModel& point : ShootPoints) {
    if (!ids.insert(point.Id).second) throw std::runtime_error("a point that is there twice");
  }
}

}  // namespace gems

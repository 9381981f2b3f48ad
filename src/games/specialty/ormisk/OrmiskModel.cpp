/*
 * Draws a chart by its weight and finds the highest multiplier among a risk's charts.
 */
#include "games/specialty/ormisk/OrmiskModel.h"

#include <algorithm>

#include "foundation/draws/CachedRandomDistribution.h"

namespace gems {

const OrmiskChartModel& OrmiskRiskModel::GetChart() const {
  // The weights are read once, at the first draw; later changes to ChartModels do not reach the
  // distribution.
  if (!_distribution) {
    std::vector<float> weights;
    for (const OrmiskChartModel& chart : ChartModels) weights.push_back(chart.Probability);
    _distribution = DistributorCreation::CreateRandomDistribution(weights, 1000);
  }
  return ChartModels.at(_distribution->GetValue());
}

// Never below 0, even if each chart stays under it.
int64_t OrmiskRiskModel::MaxMultiplier() const {
  int64_t highest = 0;
  for (const OrmiskChartModel& chart : ChartModels) highest = std::max(highest, chart.MaxMultiplier);
  return highest;
}

}  // namespace gems

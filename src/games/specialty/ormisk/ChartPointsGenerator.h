#pragma once

#include <vector>

#include "games/specialty/ormisk/OrmiskModel.h"
#include "platform/base/Math.h"

namespace gems {

// What one step of the price hands on to the next. Heights are in canvas units; 0 is the stake.
struct WalkState {
  float Point = 0;
  float PrevDelta = 0;
  float CurrentVol = 0, VolTarget = 0;
};

// Draws the price line of a round: a random walk with momentum and changing nerves, now and then a jump.
namespace ChartPointsGenerator {

// It begins at 0. A line that no band holds to its end falls below everything with its last point.
std::vector<Vec2> Generate(const OrmiskChartModel& chart, int pointCount, float pointStepSize, float scale);

// Without a band the chart's own range keeps it.
WalkState Step(WalkState state, const OrmiskChartBandModel* band, const OrmiskChartModel& chart, float scale);

// None beyond the last band.
const OrmiskChartBandModel* FindBand(const std::vector<OrmiskChartBandModel>& bands, int pointIndex,
                                     int pointCount);

}  // namespace ChartPointsGenerator
}  // namespace gems

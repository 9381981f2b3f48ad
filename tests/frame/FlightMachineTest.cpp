#include "frame/machines/BaseFlightMachine.h"

#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "ui/animations/TweenUtils.h"

namespace gems {
namespace {

TEST(FlightMachine, KnowsWhenTheFlightReachesItsTarget) {
  Engine engine{{}};
  auto& machine = engine.scene.root().Add<BaseFlightMachine>();
  const struct {
    float start, target, end;
    float seconds;
  } kCases[] = {
      {1, 2, 5, 2},                                  // a quarter of the way takes half of the time
      {0, 1.25f, 5, 2}, {1, 1, 5, 0}, {1, 9, 5, 4},  // never later than the whole flight
      {1, 0.5f, 5, 0},  {3, 3, 3, 0},                // nowhere to go
  };
  for (const auto& [start, target, end, seconds] : kCases) {
    machine.Config = {.TargetMultiplier = target,
                      .StartMultiplier = start,
                      .EndMultiplier = end,
                      .TotalFlyDuration = 4s,
                      .EaseCurve = TweenUtils::GetCustomCurve({1, 4}, 4)};
    EXPECT_NEAR(machine.CalculateTargetTime().count(), seconds, 0.001) << start << " to " << target;
  }
}

}  // namespace
}  // namespace gems

#include "games/drop/climb/FlightModel.h"

#include <algorithm>

#include "ui/animations/TweenUtils.h"

namespace gems {

float FlightBoardModel::StartMultiplier() const {
  const auto lowest = std::ranges::min_element(FlightData, {}, &gems::FlightData::MinMultiplier);
  return lowest->MinMultiplier < 1 ? 0 : 1;
}

Curve FlightBoardModel::Climb() const {
  return TweenUtils::GetCustomCurve(EaseArray, *std::ranges::max_element(EaseArray));
}

void FlightBoardModel::Validate() const {
  // Some rounds last to the end, also after the player has cashed out.
  constexpr int64_t kLongestMs = 600'000;
  if (FlightData.empty()) throw std::runtime_error("a board without flights");
  if (MaxMultiplier <= StartMultiplier()) throw std::runtime_error("a board on which nothing can climb");
  if (MaxFlightDurationMs <= 0) throw std::runtime_error("flights that take no time");
  if (MaxFlightDurationMs > kLongestMs) throw std::runtime_error("flights that don't end");
  // When a flight ends is read from the climb, which can tell only if it never falls.
  if (EaseArray.empty() || EaseArray.back() <= 0 || EaseArray.front() < 0 ||
      !std::ranges::is_sorted(EaseArray)) {
    throw std::runtime_error("a multiplier that doesn't climb");
  }
}

}  // namespace gems

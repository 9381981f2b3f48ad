#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "frame/machines/LaneModel.h"

namespace gems {

using DravikRoadModel = RoadOf<BaseLaneModel>;

// How often the coins are tossed in a row, and how they turn.
struct DravikModel : RewardedClaimEnabledModel {
  BetList Bets;
  std::vector<DravikRoadModel> Roads;  // a single toss, and a series
  float IdleDegreesPerSecond = 180;
  float SpinDuration = 1.5f;
  int SpinLoops = 5;

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("bets", Bets);
    f("roads", Roads);
    f("idle_speed", IdleDegreesPerSecond);
    f("spin_duration", SpinDuration);
    f("spin_loops", SpinLoops);
  }
  void Validate() const {
    if (Roads.empty() || Roads.size() > 2) throw std::runtime_error("there is a single toss and a series");
    if (!(SpinDuration > 0 && SpinDuration <= 60)) throw std::runtime_error("an impossible time for a toss");
  }
};

}  // namespace gems

#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "frame/machines/LaneModel.h"

namespace gems {

// The blows that make a sword, on swords of several lengths.
struct ForgeModel : RewardedClaimEnabledModel {
  BetList Bets;
  std::vector<RoadModel> Roads;

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("bets", Bets);
    f("roads", Roads);
  }
  void Validate() const {
    if (Roads.empty()) throw std::runtime_error("no roads");
  }
};

}  // namespace gems

#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "frame/machines/LaneModel.h"

namespace gems {

// The blows that make a sword, on swords of several lengths.
struct ForgeModel : RewardedClaimEnabledModel {
  std::vector<int64_t> Bets;
  std::vector<RoadModel> Roads;

  template <typename Fields>
  void Visit(Fields& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("bets", Bets);
    f("roads", Roads);
  }
  void Validate() const {
    if (Bets.empty()) throw std::runtime_error("no bets");
    ValidateRoads(Roads);
  }
};

}  // namespace gems

/*
 * Holds the settings of the tower game, ties them to their data keys and throws on values that the
 * game cannot work with.
 */
#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "frame/machines/LaneModel.h"

namespace gems {

// Towers and their floors.
struct GlendorModel : RewardedClaimEnabledModel {
  BetList Bets;
  std::vector<RoadModel> Towers;
  std::vector<int> Speeds;  // of the crane by risk, in degrees a second
  float FinishShowChance = 1;

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("bets", Bets);
    f("roads", Towers);
    f("speed", Speeds);
    f("finish_show_chance", FinishShowChance);
  }
  void Validate() const {
    if (Towers.empty()) throw std::runtime_error("no towers");
    // Negating the whole range refuses NaN as well, for which both comparisons are false.
    if (!(FinishShowChance >= 0 && FinishShowChance <= 1))
      throw std::runtime_error("a chance outside 0 to 1");
    for (const RoadModel& tower : Towers) {
      for (const LaneChanceItem& floor : tower.ChanceItems) {
        // A risk that exists on the first floor must exist on all the others; more are allowed.
        if (floor.LaneModels.size() < tower.ChanceItems.front().LaneModels.size()) {
          throw std::runtime_error("a floor has fewer risks than the first one");
        }
      }
    }
  }

  int GetSpeed(int risk) const {
    constexpr int kUsual = 70;
    // With two speeds, risk 1 gets the second and risk 2 the usual 70.
    return risk >= 0 && risk < std::ssize(Speeds) ? Speeds[risk] : kUsual;
  }
};

}  // namespace gems

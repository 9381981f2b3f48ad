#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// What a lane offers: on the first step a multiplier, later as much on top of the one that is held.
struct TempleLaneOptionModel {
  float Multiplier = 0, AddMultiplier = 0;

  void Visit(auto& f) {
    f("multiplier", Multiplier);
    f("add_multiplier", AddMultiplier);
  }
  void Validate() const {
    if (!(Multiplier > 0)) throw std::runtime_error("a lane that pays nothing");
  }
};

struct TempleChanceItemModel {
  static constexpr size_t kLanes = 3;
  std::vector<TempleLaneOptionModel> LaneOptions;  // from left to right

  void Visit(auto& f) { f("lane_options", LaneOptions); }
  void Validate() const {
    if (LaneOptions.size() != kLanes) throw std::runtime_error("a step has three lanes");
  }
};

struct TempleRiskModel {
  std::vector<TempleChanceItemModel> ChanceItems;  // the steps of the path

  void Visit(auto& f) { f("chance_items", ChanceItems); }
  void Validate() const {
    if (ChanceItems.empty()) throw std::runtime_error("a path without steps");
  }
};

struct TempleBoardModel {
  std::vector<TempleRiskModel> ModelsByRisk;

  void Visit(auto& f) { f("models_by_risk", ModelsByRisk); }
  void Validate() const {
    if (ModelsByRisk.empty() || ModelsByRisk.size() > 3)
      throw std::runtime_error("a board has one to three risks");
  }
};

using VestrelSegmentModel = SegmentOfBoards<TempleBoardModel>;

struct VestrelModel : PlayCountSegmentedModelContainer<VestrelSegmentModel> {
  float Rtp = 0;  // what the stake is worth before the first step
  float MaxProbability = 0;
  int64_t LaneSelectionDurationMs = 10000;
  BetList Bets;
  int FirstStepTutorialCount = 0;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<VestrelSegmentModel>::Visit(f);
    f("rtp", Rtp);
    f("max_probability", MaxProbability);
    f("lane_selection_duration_ms", LaneSelectionDurationMs);
    f("bets", Bets);
    f("first_step_tutorial_count", FirstStepTutorialCount);
  }
  void Validate() const {
    if (!(Rtp > 0 && MaxProbability > 0)) throw std::runtime_error("nobody could pass a lane");
    if (LaneSelectionDurationMs <= 0) throw std::runtime_error("no time to choose");
  }
};

}  // namespace gems

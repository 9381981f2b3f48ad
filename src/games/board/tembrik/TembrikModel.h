#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// A target: its rings from the outside in, and their sectors clockwise.
struct TembrikRiskModel {
  std::vector<std::vector<BaseChanceItem>> Rings;

  void Visit(auto& f) { f("rings", Rings); }
  void Validate() const {
    if (Rings.empty() || Rings.size() > 3) throw std::runtime_error("a target has one to three rings");
    float weights = 0;
    for (const auto& ring : Rings) {
      if (ring.empty() || ring.size() > 10) throw std::runtime_error("a ring has one to ten sectors");
      for (const BaseChanceItem& sector : ring) weights += std::max(sector.Probability, 0.0f);
    }
    if (!(weights > 0)) throw std::runtime_error("no sector can be hit");
  }
};

using TembrikBoardModel = BoardOfRisks<TembrikRiskModel>;
using TembrikSegmentModel = SegmentOfBoards<TembrikBoardModel>;

struct TembrikModel : PlayCountSegmentedModelContainer<TembrikSegmentModel> {
  float SpinSpeed = 0;  // degrees in a second; below 0 the target turns the other way
  BetList Bets;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<TembrikSegmentModel>::Visit(f);
    f("spin_speed", SpinSpeed);
    f("bets", Bets);
  }
};

}  // namespace gems

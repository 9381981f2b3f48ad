#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <vector>

#include "frame/machines/BaseCellMachine.h"
#include "shell/config/GameRecords.h"

namespace gems {

// More of them nobody could tell apart, or touch.
inline constexpr int kMostCells = 225;

// What a board pays, and how often.
struct CellChanceModel {
  std::vector<float> Multipliers;       // after the first gem, after the second...; 0: as before
  std::vector<float> WinProbabilities;  // that exactly no gem comes before the bomb, exactly one...

  void Visit(auto& f) {
    f("multipliers", Multipliers);
    f("win_probabilities", WinProbabilities);
  }
  void Validate() const {
    if (WinProbabilities.empty()) throw std::runtime_error("a board without win probabilities");
    if (std::ranges::any_of(WinProbabilities, [](float chance) { return !(chance >= 0); })) {
      throw std::runtime_error("a negative win probability");
    }
    if (std::ranges::none_of(Multipliers, [](float multiplier) { return multiplier > 0; })) {
      throw std::runtime_error("a board that pays nothing");
    }
  }
};

// What the records of all games on hidden cells have in common.
template <typename Segment>
struct CellGameModel : PlayCountSegmentedModelContainer<Segment> {
  gems::DecisionType DecisionType = DecisionType::Deterministic;
  float FinishShowChance = 1;  // of a second chance after a bomb
  int DistributionSampleCount = 0;
  BetList Bets;
  float IdleDelaySeconds = 3;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<Segment>::Visit(f);
    f("decision_type", DecisionType);
    f("finish_show_chance", FinishShowChance);
    f("distribution_sample_count", DistributionSampleCount);
    f("bets", Bets);
    f("idle_delay_seconds", IdleDelaySeconds);
  }
};

}  // namespace gems

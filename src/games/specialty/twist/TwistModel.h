/*
 * Holds the configuration of a reel game and checks it once it is read. A TwistModel holds
 * segments of boards, each risk of a board has its own win percentages and rings, and each ring is
 * a ladder of steps with multipliers. Visit ties fields to their configuration keys, while
 * Validate throws on ladders that the rings could not climb.
 */
#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// What the reel can stop on. The last three have a ring each.
enum class ElementType : int { Gray, Black, Blue, Green, Red };
// A ring's index is its element's value less that of Blue: Green is 3 and Blue is 2, so Green
// moves ring 1. Reordering the elements would break this.
inline constexpr int kElementTypes = 5, kTwistRings = 3;

enum class RingStepType : int {
  Regular,
  InstantReward,  // pays at once, and the ring slides back
};

struct RingStep {
  RingStepType Type{};
  float Value = 0;

  void Visit(auto& f) {
    f("type", Type);
    f("value", Value);
  }
};

struct RingModel {
  int RewindStepCount = 0;
  std::vector<RingStep> Steps;

  void Visit(auto& f) {
    f("rewind_step_count", RewindStepCount);
    f("steps", Steps);
  }
  void Validate() const {
    if (Steps.empty() || Steps.size() > 50) throw std::runtime_error("a ring has 1 to 50 steps");
    for (const RingStep& step : Steps) {
      // TwistRing::MoveTo slides back by this count until it lands on a regular step. With 0 it
      // would land on the same step again and never return.
      if (step.Type == RingStepType::InstantReward && RewindStepCount < 1) {
        throw std::runtime_error("a ring would slide for ever");
      }
    }
  }
};

struct TwistRiskModel {
  std::vector<float> WinPercentages;  // by element
  std::vector<RingModel> Rings;
  float RewindThresholdMultiplier = 0;

  void Visit(auto& f) {
    f("element_win_percentages", WinPercentages);
    f("rings", Rings);
    f("rewind_threshold_multiplier", RewindThresholdMultiplier);
  }
  void Validate() const {
    if (WinPercentages.empty() || WinPercentages.size() > kElementTypes)
      throw std::runtime_error("there are five elements");
    if (Rings.size() < kTwistRings) throw std::runtime_error("there are three rings");
  }
};

using TwistBoardModel = BoardOfRisks<TwistRiskModel>;
using TwistSegmentModel = SegmentOfBoards<TwistBoardModel>;

struct TwistModel : PlayCountSegmentedModelContainer<TwistSegmentModel> {
  int DistributionSampleCount = 0;
  BetList Bets;
  int RewindTutorialShowThreshold = 0;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<TwistSegmentModel>::Visit(f);
    f("distribution_sample_count", DistributionSampleCount);
    f("bets", Bets);
    f("rewind_tutorial_show_threshold", RewindTutorialShowThreshold);
  }
};

}  // namespace gems

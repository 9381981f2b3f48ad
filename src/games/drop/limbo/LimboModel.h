#pragma once

#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// A range of results and the weight with which one of them is drawn.
struct LimboData {
  float MinMultiplier = 0, MaxMultiplier = 0;
  float WinProbability = 0;

  void Visit(auto& f) {
    f("min_multiplier", MinMultiplier);
    f("max_multiplier", MaxMultiplier);
    f("win_probability", WinProbability);
  }
};

// Targets that the player can pick, from Min to Max in steps.
struct LimboRangeStepModel {
  // Smaller ones vanish beside the target that they are added to.
  static constexpr float kSmallestStep = 0.01f;

  float Min = 0, Max = 0, Step = 0;

  void Visit(auto& f) {
    f("min", Min);
    f("max", Max);
    f("step", Step);
  }
  void Validate() {
    if (Step > 0) Step = std::max(Step, kSmallestStep);
  }
};

struct LimboBoardModel {
  float TargetMultiplier = 0;  // the highest target; also the board's name
  std::vector<LimboRangeStepModel> RangeSteps;
  std::vector<gems::LimboData> LimboData;

  void Visit(auto& f) {
    f("target_multiplier", TargetMultiplier);
    f("range_steps", RangeSteps);
    f("limbo_data", LimboData);
  }
  void Validate() const;
};

struct LimboRiskModel {
  std::vector<LimboBoardModel> Boards;

  void Visit(auto& f) { f("boards", Boards); }
  void Validate() const {
    if (Boards.empty()) throw std::runtime_error("a risk without boards");
  }
};

struct LimboSegmentModel : PlayCountSegmentedModel {
  std::vector<LimboRiskModel> ModelsByRisk;

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("models_by_risk", ModelsByRisk);
  }
  void Validate() const {
    if (ModelsByRisk.empty()) throw std::runtime_error("a segment without risks");
  }
};

struct LimboModel : PlayCountSegmentedModelContainer<LimboSegmentModel> {
  BetList BetAmounts;
  int DistributionSampleCount = 1000;
  float MultiplierSpeed = 0;  // seconds that the result counts up

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<LimboSegmentModel>::Visit(f);
    f("bet_amounts", BetAmounts);
    f("distribution_sample_count", DistributionSampleCount);
    f("multiplier_speed", MultiplierSpeed);
  }
  void Validate() const {
    if (MultiplierSpeed <= 0) {
      throw std::runtime_error("Invalid limbo multiplier_speed config. Duration must be greater than zero.");
    }
  }
};

// The targets of a board, from low to high. Raises an error when there are none.
std::vector<float> CreateTargetValues(float maxTarget, const std::vector<LimboRangeStepModel>& rangeSteps);

}  // namespace gems

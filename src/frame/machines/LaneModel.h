#pragma once

#include <cmath>
#include <memory>
#include <stdexcept>
#include <vector>

#include "foundation/draws/CachedRandomDistribution.h"
#include "platform/base/Random.h"
#include "shell/config/GameRecords.h"

namespace gems {

// One step under one risk: how likely it is passed, and what the stake is worth then.
struct BaseLaneModel : BaseChanceItem {
  void Validate() const {
    if (!(Probability >= 0 && Probability <= 1)) throw std::runtime_error("a chance outside 0 to 1");
  }

  // Draws anew with each call, from a sequence that lives as long as the record.
  bool DrawDeath() const {
    if (!_distribution) {
      _distribution = DistributorCreation::CreateRandomDistribution({1 - Probability, Probability}, 1000);
    }
    return _distribution->GetValue() == 0;
  }

 private:
  mutable std::shared_ptr<RandomDistribution> _distribution;
};

struct LaneModel : BaseLaneModel {
  float GoldenHayProbability = 0;

  void Visit(auto& f) {
    BaseLaneModel::Visit(f);
    f("golden_hay_probability", GoldenHayProbability);
  }

  // Draws anew with each call, too.
  bool DrawGolden() const { return Random::Default().Between(0.0f, 1.0f) <= GoldenHayProbability; }
};

// One step of a road, under each risk from the lowest on.
template <typename Lane>
struct ChanceItemOf {
  std::vector<Lane> LaneModels;

  void Visit(auto& f) { f("lane_by_risk", LaneModels); }
  void Validate() const {
    if (LaneModels.empty() || LaneModels.size() > 3)
      throw std::runtime_error("a step needs one to three risks");
  }

  // A step with fewer risks than the others has the first one for all that it lacks.
  const Lane& GetLaneByRisk(int risk) const {
    const auto index = static_cast<size_t>(risk);
    return LaneModels.at(index < LaneModels.size() ? index : 0);
  }
};

template <typename Lane>
struct RoadOf {
  std::vector<ChanceItemOf<Lane>> ChanceItems;  // in the order in which they are passed

  void Visit(auto& f) { f("chance_items", ChanceItems); }
  void Validate() const {
    if (ChanceItems.empty() || ChanceItems.size() > 150)
      throw std::runtime_error("a road needs 1 to 150 steps");
    for (const auto& item : ChanceItems) item.Validate();
  }

  int StepCount() const { return static_cast<int>(ChanceItems.size()); }
  int RiskCount() const { return static_cast<int>(ChanceItems.front().LaneModels.size()); }
  const Lane& LaneAt(int step, int risk) const { return ChanceItems.at(step).GetLaneByRisk(risk); }
};

using LaneChanceItem = ChanceItemOf<LaneModel>;
using RoadModel = RoadOf<LaneModel>;

}  // namespace gems

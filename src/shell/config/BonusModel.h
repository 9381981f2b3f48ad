#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "foundation/events/Products.h"

namespace gems {

// Up to a total of plays, so many bonus items appear.
struct BonusSpawnModel {
  int64_t MaxChipCount = 0;
  int SpawnCount = 0;

  void Visit(auto& f) {
    f("max_chip_count", MaxChipCount);
    f("spawn_count", SpawnCount);
  }
};

// So many collected items fill the bar once.
struct BonusBarModel {
  int RequiredCollectCount = 0;
  std::vector<ProductItem> Rewards;

  void Visit(auto& f) {
    f("required_collect_count", RequiredCollectCount);
    f("rewards", Rewards);
  }
};

// Items that appear between a drop board's pegs, and the bar that they fill. One stage follows the other.
struct BonusModel {
  bool Enabled = false;
  int FillAmountPerCollect = 0;
  int64_t MinBonusLifeSpan = 0;                        // ms
  int64_t MaxBonusLifeSpan = 0;                        // ms
  std::vector<std::vector<float>> PointProbabilities;  // weights of the places, for each board
  std::vector<BonusSpawnModel> SpawnModels;
  std::vector<BonusBarModel> BonusBarModels;

  void Visit(auto& f) {
    f("enabled", Enabled);
    f("fill_amount_per_collect", FillAmountPerCollect);
    f("min_bonus_life_span", MinBonusLifeSpan);
    f("max_bonus_life_span", MaxBonusLifeSpan);
    f("point_probabilities", PointProbabilities);
    f("spawn_model", SpawnModels);
    f("bar_model", BonusBarModels);
  }
  void Validate() const {
    if (Enabled && (SpawnModels.empty() || BonusBarModels.empty()))
      throw std::runtime_error("bonus items without stages");
    for (const BonusSpawnModel& stage : SpawnModels) {
      if (stage.SpawnCount > stage.MaxChipCount) throw std::runtime_error("more bonus items than plays");
    }
    for (const BonusBarModel& bar : BonusBarModels) {
      if (bar.RequiredCollectCount < 1 || bar.Rewards.empty())
        throw std::runtime_error("a bar without items or rewards");
    }
  }
};

}  // namespace gems

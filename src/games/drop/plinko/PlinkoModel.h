#pragma once

#include <cstdint>
#include <vector>

#include "shell/config/BalanceSegments.h"
#include "shell/config/GameRecords.h"
#include "shell/config/SlotModel.h"

namespace gems {

enum class BoardShape : int {
  Triangle,  // each row has one peg more than the row above
  Square,    // every row is filled up to the width of the last one
};

// The weights of the slots for players with so many plays.
struct SlotProbability {
  int MinPlayCount = 0;
  std::vector<std::vector<float>> Probabilities;  // by risk, from left to right

  void Visit(auto& f) {
    f("min_play_count", MinPlayCount);
    f("probabilities", Probabilities);
  }
};

struct PlinkoBoardModel {
  float ChipRadius = 0, PegRadius = 0;                  // full side lengths
  int SpawnCount = 1;                                   // chips of an ordinary play
  std::vector<int64_t> Bets;                            // used when no segment has any
  std::vector<ChanceItem> ChanceItems;                  // from left to right
  std::vector<SlotProbability> WinPercentages;          // none: a flattened binomial
  std::vector<std::vector<float>> SlotColorThresholds;  // by risk; none: a gradient

  int SlotCount() const { return static_cast<int>(ChanceItems.size()); }
  int RowCount() const { return SlotCount() - 1; }
  std::vector<SlotModel> GetSlotsByRisk(int riskIndex) const;
  std::vector<float> ColorThresholds(int riskIndex) const;

  void Visit(auto& f) {
    f("chip_radius", ChipRadius);
    f("peg_radius", PegRadius);
    f("spawn_count", SpawnCount);
    f("bets", Bets);
    f("chance_items_v2", ChanceItems);
    f("win_percentages", WinPercentages);
    f("slot_color_thresholds", SlotColorThresholds);
  }
  // The player chooses among as many risks as the first board has.
  void ValidateFor(size_t risks) const;
};

struct BetsWithDefaultIndex {
  BetList Bets;
  int DefaultIndex = 0;

  void Visit(auto& f) {
    f("bets", Bets);
    f("default_index", DefaultIndex);
  }
};

struct BetsByRiskSegment : SegmentByBalance {
  std::vector<BetsWithDefaultIndex> BetsByRisk;

  void Visit(auto& f) {
    SegmentByBalance::Visit(f);
    f("bets_by_risk", BetsByRisk);
  }
};

struct PlinkoModel {
  int SampleFactor = 1;
  int SampleSaveThreshold = 1;
  std::vector<PlinkoBoardModel> BoardModels;
  std::vector<BetsByRiskSegment> BetsByRiskSegments;
  int64_t MinBalanceForPlay = 0;
  bool ChipEffectsEnabled = false;
  BoardShape Shape = BoardShape::Triangle;

  void Visit(auto& f) {
    f("sample_factor", SampleFactor);
    f("sample_save_threshold", SampleSaveThreshold);
    f("boards", BoardModels);
    f("bets_by_risk_segments", BetsByRiskSegments);
    f("min_balance_for_play", MinBalanceForPlay);
    f("chip_effects_enabled", ChipEffectsEnabled);
    f("shape", Shape);
  }
  void Validate() const;
};

// The default weights of n slots: the binomial coefficients, flattened by the power alpha.
std::vector<float> GetProbabilities(int n, double alpha = 0.75);

// What a chip pays. One that is worth less than a gem brings the whole bet back.
int64_t ChipReward(int64_t bet, float multiplier);

}  // namespace gems

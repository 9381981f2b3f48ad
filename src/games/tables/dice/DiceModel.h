#pragma once

#include <cstdint>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// Where the roll has to fall, seen from the picked number. That number itself wins on neither side.
enum class DiceSide { Under, Over };

// The numbers that can be rolled, all equally often.
struct DiceBoardModel {
  int Min = 0, Max = 0;
  int DistributionSampleCount = 1000;

  void Visit(auto& f) {
    f("min", Min);
    f("max", Max);
    f("distribution_sample_count", DistributionSampleCount);
  }
  void Validate() const;

  int Count() const { return Max - Min + 1; }
  // How many of the numbers win.
  int Winning(int picked, DiceSide side) const {
    return side == DiceSide::Under ? picked - Min : Max - picked;
  }

  bool operator==(const DiceBoardModel&) const = default;
};

struct DiceModel : RewardedClaimEnabledModel {
  float BaseMultiplier = 0;  // what a stake pays back in the long run, whatever is picked
  BetList BetAmounts;
  std::vector<DiceBoardModel> Boards;

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("base_multiplier", BaseMultiplier);
    f("bet_amounts", BetAmounts);
    f("boards", Boards);
  }
  void Validate() const;

  // 0 when that bet isn't offered: nearly all numbers win, and a win would not bring more than the stake.
  float Multiplier(const DiceBoardModel& board, int picked, DiceSide side) const;
};

}  // namespace gems

#pragma once

#include <cstdint>

namespace gems {

// What one event of the game says about an achievement. What it says nothing about is 0.
struct ProgressDetails {
  int64_t Amount = 0;
  float Multiplier = 0;
  int RiskIndex = 0;
  bool IsRewarded = false;
  int ProgressCount = 0, TotalCount = 0;
  int CharacterIndex = 0;
  int Rank = 0;

  float ProgressPercentage() const {
    return TotalCount == 0 ? 0 : static_cast<float>(ProgressCount) / static_cast<float>(TotalCount) * 100;
  }
};

}  // namespace gems

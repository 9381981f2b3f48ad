#pragma once

#include <cstdint>
#include <functional>

#include "platform/objects/Object.h"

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

// What an achievement is about.
enum class AchievementType {
  Play,
  Win,
  Balance,
  Lose,
  FortuneWheel,
  LuckyChest,
  EndlessChain,
  LeaderboardRank,
  Respawn,
  Jump,
  StreakMovement,
  BadLuck,
  Login,
};

// Listens to the game for one achievement, as long as it lives.
class AchievementAgent : public Object {
 public:
  using Report = std::function<void(const ProgressDetails&)>;
};
Owned<AchievementAgent> MakeAgent(AchievementType type, int64_t target, AchievementAgent::Report report);

}  // namespace gems

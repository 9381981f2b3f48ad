#pragma once

#include <functional>

#include "features/achievements/ProgressDetails.h"
#include "platform/objects/Object.h"

namespace gems {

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

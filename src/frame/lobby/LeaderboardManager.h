#pragma once

#include "platform/tasks/Task.h"

namespace gems {

// Ranks the player among all others. An edition has one when its start-up makes one.
class LeaderboardManager {
 public:
  virtual ~LeaderboardManager() = default;

  virtual bool Available() const = 0;  // there is at least one board
  virtual Task<> SetPlayerScoreAsync(double score) = 0;
};

}  // namespace gems

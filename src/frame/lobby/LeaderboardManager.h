#pragma once

#include <string>

#include "platform/tasks/Task.h"

namespace gems {

// One player's place in a ranking.
struct LeaderboardEntry {
  std::string PlayerId, PlayerName;
  double Score = 0;
  int Rank = -1;            // the first place is 0; -1: none yet
  std::string CountryCode;  // two letters; empty when it is unknown
  bool IsCurrentPlayer = false;
};

// Ranks the player among all others. An edition has one when its start-up makes one.
class LeaderboardManager {
 public:
  virtual ~LeaderboardManager() = default;

  virtual bool Available() const = 0;  // there is at least one board
  virtual Task<> SetPlayerScoreAsync(double score) = 0;
};

}  // namespace gems

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/data/Json.h"
#include "platform/tasks/Task.h"

namespace gems {

struct CloudScore {
  std::string playerId, playerName;
  int rank = 0;  // the first place is 0
  double score = 0;
  int64_t updatedAtMs = 0;
  std::string metadata;  // JSON
};

// A board begins anew with each version.
struct CloudLeaderboardVersion {
  std::string versionId;
  std::optional<int64_t> nextResetMs;  // none: it never ends
};

// Ranks the players of the whole world. Here a world of rivals plays along: they are the same for everybody,
// win a little every day, and begin anew each Monday, as the player does.
//
// Every call needs CloudAccounts to be signed in, and ends with a ServiceError when it fails.
namespace CloudLeaderboards {

Task<CloudLeaderboardVersion> GetVersionAsync(std::string boardId);
// From the best one down.
Task<std::vector<CloudScore>> GetScoresAsync(std::string boardId, int offset, int limit);
// So many before and after the player.
Task<std::vector<CloudScore>> GetPlayerRangeAsync(std::string boardId, int rangeLimit);
// Takes the place of the player's score before. Answers with his new entry.
Task<CloudScore> AddPlayerScoreAsync(std::string boardId, double score, Json metadata);

}  // namespace CloudLeaderboards
}  // namespace gems

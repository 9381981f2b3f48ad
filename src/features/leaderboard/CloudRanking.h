#pragma once

#include "frame/lobby/LeaderboardManager.h"
#include "platform/services/CloudLeaderboards.h"

namespace gems {

// What a board asks of the cloud. No failure gets through: there is no answer then, and the makers of the app
// are told unless it had to be expected.
namespace CloudRanking {

Task<std::optional<CloudLeaderboardVersion>> GetVersionAsync(std::string boardId);
// The best players and, when he is not one of them, the player with those around him.
Task<std::optional<std::vector<LeaderboardEntry>>> FetchPlayersAsync(std::string boardId, int topCount,
                                                                     int rangeCount);
// False when it did not arrive.
Task<bool> SetPlayerScoreAsync(std::string boardId, double score, std::string countryCode);

// By rank, everybody once. The player is always among them: without a score at the end, and without a rank.
std::vector<LeaderboardEntry> ToEntries(const std::vector<CloudScore>& scores);

}  // namespace CloudRanking
}  // namespace gems

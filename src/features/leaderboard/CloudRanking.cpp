/*
 * Turns the cloud's leaderboard calls into answers that a board can use. Requests go through
 * AnswerTo(), which makes an empty optional of a failure. Scores that arrive go through
 * ToEntries(), which drops doubles, sorts by rank and sees to it that the player is in the list.
 * On the way from score to entry, the name and the metadata are read with fallbacks, since they
 * can hold anything.
 */
#include "features/leaderboard/CloudRanking.h"

#include <algorithm>
#include <set>

#include "features/leaderboard/DisplayName.h"
#include "foundation/components/TarvoBehaviour.h"
#include "platform/services/CloudAccounts.h"
#include "platform/services/CrashReports.h"
#include "platform/services/ServiceError.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {
namespace {

// A connection that breaks off, and a player or a board that the cloud does not know yet.
bool IsExpected(ServiceError::Reason reason) {
  return reason == ServiceError::Reason::NoConnection || reason == ServiceError::Reason::NotFound;
}

// Awaits inside the try, so that what the request throws ends here. ServiceError has its own
// handler before the general one, or an expected refusal would be recorded too.
template <typename T>
Task<std::optional<T>> AnswerTo(Task<T> request) {
  try {
    co_return co_await request;
  } catch (const ServiceError& refusal) {
    if (!IsExpected(refusal.reason)) CrashReports::Record(std::current_exception());
  } catch (const std::exception&) {
    CrashReports::Record(std::current_exception());
  }
  co_return std::nullopt;
}

bool IsPlayer(const CloudScore& score) { return score.playerId == CloudAccounts::Get().playerId(); }

// Other players' apps have written it, so it may be anything.
std::string CountryCodeIn(const std::string& metadata) {
  try {
    const Json read = Json::Parse(metadata);
    // A missing "flag" and one that isn't a string give an empty code, just as text that can't be
    // parsed does.
    const Json* flag = read.Find("flag");
    const std::string* code = flag ? flag->AsString() : nullptr;
    return code ? *code : "";
  } catch (const JsonError&) {
    return "";
  }
}

std::string NameOf(const std::string& fromCloud) {
  const std::string shown = DisplayName::Shown(fromCloud);
  // Looks at the name after Shown(), not before: "#4821" is empty only once the part from '#' on
  // is gone, and then reads "Player".
  return shown.empty() ? "Player" : shown;
}

LeaderboardEntry ToEntry(const CloudScore& score) {
  return {.PlayerId = score.playerId,
          .PlayerName = NameOf(score.playerName),
          .Score = score.score,
          .Rank = score.rank,
          .CountryCode = CountryCodeIn(score.metadata),
          .IsCurrentPlayer = IsPlayer(score)};
}

// Score and country come from the account, as the cloud has none to give. Rank keeps its default.
LeaderboardEntry WithoutScore() {
  const CloudAccounts& player = CloudAccounts::Get();
  return {.PlayerId = player.playerId(),
          .PlayerName = NameOf(player.playerName()),
          .Score = static_cast<double>(AppContext::Get().account->LeaderboardScore()),
          .CountryCode = AppContext::Get().account->CountryCode(),
          .IsCurrentPlayer = true};
}

}  // namespace

Task<std::optional<CloudLeaderboardVersion>> CloudRanking::GetVersionAsync(std::string boardId) {
  return AnswerTo(CloudLeaderboards::GetVersionAsync(std::move(boardId)));
}

Task<std::optional<std::vector<LeaderboardEntry>>> CloudRanking::FetchPlayersAsync(std::string boardId,
                                                                                   int topCount,
                                                                                   int rangeCount) {
  auto scores = co_await AnswerTo(CloudLeaderboards::GetScoresAsync(boardId, 0, topCount));
  // Without the top there is no list at all. If only the range around the player fails, the top is
  // still used.
  if (!scores) co_return std::nullopt;
  if (std::ranges::none_of(*scores, IsPlayer)) {
    const auto around = co_await AnswerTo(CloudLeaderboards::GetPlayerRangeAsync(boardId, rangeCount));
    if (around) scores->insert(scores->end(), around->begin(), around->end());
  }
  co_return ToEntries(*scores);
}

Task<bool> CloudRanking::SetPlayerScoreAsync(std::string boardId, double score, std::string countryCode) {
  // Must be the key that CountryCodeIn() reads, since this metadata comes back with the score.
  const Json metadata = Json::Object{{"flag", std::move(countryCode)}};
  const auto entry =
      co_await AnswerTo(CloudLeaderboards::AddPlayerScoreAsync(std::move(boardId), score, metadata));
  co_return entry.has_value();
}

std::vector<LeaderboardEntry> CloudRanking::ToEntries(const std::vector<CloudScore>& scores) {
  std::vector<LeaderboardEntry> entries;
  std::set<std::string> listed;
  for (const CloudScore& score : scores) {
    // The second member is false for an id that is already in the set, so a player who is in both
    // the top and the range is listed once, by his first score.
    if (listed.insert(score.playerId).second) entries.push_back(ToEntry(score));
  }
  // Sorts before the entry without a score is added, which keeps that one at the end. Equal ranks
  // stay in the order in which they came.
  std::ranges::stable_sort(entries, {}, &LeaderboardEntry::Rank);
  if (std::ranges::none_of(entries, &LeaderboardEntry::IsCurrentPlayer)) entries.push_back(WithoutScore());
  return entries;
}

}  // namespace gems

/*
 * Makes up a leaderboard on the phone: 200 rivals whose scores follow from board, week and time,
 * and the player's own score from the store. The rivals are not saved, since the same seed gives
 * the same rival again. Each call first waits in AskCloud; those that give scores then have
 * Ranking build the whole sorted list anew and take their part of it. A new week changes the seeds
 * and leaves the player's old score out, which is how a board begins anew.
 */
#include "platform/services/CloudLeaderboards.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <iterator>
#include <string_view>

#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/data/Records.h"
#include "platform/data/Store.h"
#include "platform/services/CloudAccounts.h"
#include "platform/services/PlayerNames.h"
#include "platform/services/ServiceError.h"

namespace gems {
namespace {

constexpr int kRivals = 200;
constexpr int64_t kDay = 86'400'000, kWeek = 7 * kDay;
// Day 0 of the Unix clock was a Thursday, so the Monday before it is day -3. On day 4, a Monday,
// the number is (4 + 3) / 7 = 1 and the week starts at 7 - 3 = day 4.
constexpr int64_t kFirstMonday = -3 * kDay;
constexpr int kStepsADay = 144;  // scores change every ten minutes
constexpr std::string_view kFlags[] = {"de", "tr", "br", "in", "gb", "fr", "es", "it", "pl", "mx",
                                       "ca", "jp", "se", "nl", "gr", "id", "ar", "kr", "pt", "fi"};

struct Week {
  int64_t number, startMs, nowMs;

  static Week Now() {
    const int64_t now = Clock::Get().UtcNowMs(), number = (now - kFirstMonday) / kWeek;
    return {number, number * kWeek + kFirstMonday, now};
  }
  std::string VersionId() const { return fmt::format("week-{}", number); }
};

struct OwnScore {
  std::string versionId, metadata;
  double score = 0;
  int64_t updatedAtMs = 0;
  void Visit(auto& f) {
    f("version_id", versionId);
    f("metadata", metadata);
    f("score", score);
    f("updated_at_ms", updatedAtMs);
  }
};

std::string KeyOf(const std::string& boardId) { return "leaderboard." + boardId; }

uint64_t SeedOf(std::string_view text, uint64_t seed) {
  for (const unsigned char c : text) seed = (seed ^ c) * 0x100000001B3;
  return seed;
}

// Many low and few high, and each a little higher every ten minutes.
double RivalsScore(uint64_t seed, const Week& week) {
  constexpr double kLowest = 500, kHighest = 2'000'000;
  Random random(seed);
  // The cube pushes the rivals down: a fraction of 0.5 becomes 0.125, and 500 * 4000^0.125 is
  // about 1410.
  const double atStart = kLowest * std::pow(kHighest / kLowest, std::pow(random.Fraction(), 3));
  // Whole steps only, so a score holds still for ten minutes. Half a week is 504 of 1008 steps;
  // with a second fraction of 0.5 the factor is 1 + 0.4 * 0.5 * 0.5 = 1.1, and 1410 becomes about
  // 1551.
  const int64_t steps = (week.nowMs - week.startMs) * kStepsADay / kDay;
  return std::floor(atStart * (1 + 0.4 * random.Fraction() * static_cast<double>(steps) / (7 * kStepsADay)));
}

std::vector<CloudScore> Ranking(const std::string& boardId) {
  const Week week = Week::Now();
  std::vector<CloudScore> scores;
  for (uint64_t i = 0; i < kRivals; ++i) {
    // Weeks don't overlap: rival 199 of week 2 starts from 599, rival 0 of week 3 from 600.
    const uint64_t seed = SeedOf(boardId, static_cast<uint64_t>(week.number) * kRivals + i);
    // 7 and 20 share no factor, so all 20 flags come up before one repeats: de, it, gr, tr and so
    // on.
    scores.push_back({.playerId = fmt::format("rival-{}", i),
                      .playerName = PlayerNameFor(i),
                      .score = RivalsScore(seed, week),
                      .updatedAtMs = week.nowMs - week.nowMs % (kDay / kStepsADay),
                      .metadata = fmt::format(R"({{"flag":"{}"}})", kFlags[i * 7 % std::size(kFlags)])});
  }
  if (const std::string saved = Store::Get().GetText(KeyOf(boardId)); !saved.empty()) {
    const auto own = FromJson<OwnScore>(saved);
    const CloudAccounts& player = CloudAccounts::Get();
    if (own.versionId == week.VersionId()) {
      scores.push_back({player.playerId(), player.playerName(), 0, own.score, own.updatedAtMs, own.metadata});
    }
  }
  // Stable, and the player was added last, so at equal scores he stands below the rivals.
  std::ranges::stable_sort(scores, std::greater(), &CloudScore::score);
  for (size_t i = 0; i < scores.size(); ++i) scores[i].rank = static_cast<int>(i);
  return scores;
}

// Gives the end when the player has no score this week. The iterator points into the ranking,
// which must outlive it.
auto FindPlayer(const std::vector<CloudScore>& ranking) {
  return std::ranges::find(ranking, CloudAccounts::Get().playerId(), &CloudScore::playerId);
}

Task<> AskCloud() {
  co_await RoundTrip();
  if (CloudAccounts::Get().IsSignedIn()) co_return;
  throw ServiceError(ServiceError::Reason::NotSignedIn, "Leaderboards need a sign-in");
}

}  // namespace

Task<CloudLeaderboardVersion> CloudLeaderboards::GetVersionAsync(std::string) {
  co_await AskCloud();
  const Week week = Week::Now();
  co_return CloudLeaderboardVersion{week.VersionId(), week.startMs + kWeek};
}

Task<std::vector<CloudScore>> CloudLeaderboards::GetScoresAsync(std::string boardId, int offset, int limit) {
  co_await AskCloud();
  std::vector<CloudScore> ranking = Ranking(boardId);
  const int count = static_cast<int>(ranking.size());
  // Past the end there is less or nothing, not an error: of 201 entries, offset 195 and limit 10
  // give the last 6.
  const int first = std::clamp(offset, 0, count), end = std::clamp(limit, 0, count - first) + first;
  co_return std::vector(ranking.begin() + first, ranking.begin() + end);
}

Task<std::vector<CloudScore>> CloudLeaderboards::GetPlayerRangeAsync(std::string boardId, int rangeLimit) {
  co_await AskCloud();
  const std::vector<CloudScore> ranking = Ranking(boardId);
  const auto player = FindPlayer(ranking);
  if (player == ranking.end()) {
    throw ServiceError(ServiceError::Reason::NotFound, "The player has no score yet");
  }
  const auto before = std::min<ptrdiff_t>(rangeLimit, player - ranking.begin());
  const auto after = std::min<ptrdiff_t>(rangeLimit, ranking.end() - player - 1);
  co_return std::vector(player - before, player + after + 1);
}

Task<CloudScore> CloudLeaderboards::AddPlayerScoreAsync(std::string boardId, double score, Json metadata) {
  co_await AskCloud();
  const Week week = Week::Now();
  const OwnScore own{week.VersionId(), metadata.Text(), score, week.nowMs};
  // Saved first, because Ranking reads the player's score from the store.
  Store::Get().SetText(KeyOf(boardId), ToJson(own));
  const std::vector<CloudScore> ranking = Ranking(boardId);
  co_return *FindPlayer(ranking);
}

}  // namespace gems

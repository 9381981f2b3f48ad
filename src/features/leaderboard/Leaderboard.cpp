/*
 * Keeps a board's version, its entries and the last score that was sent. Fetch() and
 * SetPlayerScoreAsync() each hand the task in _last to a new one, which waits for it to end and
 * takes its place; this makes a queue. Both look for a new version before they ask for more, and a
 * score that gets through makes the next fetch read again.
 */
#include "features/leaderboard/Leaderboard.h"

#include <algorithm>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/util/DateUtils.h"
#include "foundation/util/StringUtils.h"
#include "platform/data/Amounts.h"
#include "platform/services/CloudAccounts.h"
#include "platform/tasks/Waits.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {
namespace {

const AccountViewModel& Player() { return *AppContext::Get().account; }

// Waits for the end without taking the result, so that a failed call doesn't stop the one after
// it.
Until Ended(const Task<>& task) {
  return Until([&task] { return task.completed(); });
}

}  // namespace

bool Leaderboard::IsAvailable() const { return _version && CloudAccounts::Get().IsSignedIn(); }

Task<> Leaderboard::SyncIfNeed() {
  constexpr int64_t kUntilSurelyReset = 30'000;
  const auto isOver = [](int64_t nextResetMs) {
    // Saturates, so that a reset time near the largest number can't overflow into the past.
    return AddSaturated(nextResetMs, kUntilSurelyReset) < DateUtils::CurrentUTCTimeToMillisecond();
  };
  if (_version && !(_version->nextResetMs && isOver(*_version->nextResetMs))) co_return;

  auto version = co_await CloudRanking::GetVersionAsync(_model.BoardId);
  // The old version stays, and the next call asks again.
  if (!version) co_return;
  _version = std::move(version);
  if (restartsScore && VersionId() != Player().LeaderboardVersionID())
    Raise(LeaderboardResetEvent{VersionId()});
}

// --- Reading

Task<> Leaderboard::Fetch() { return _last = FetchAfter(std::move(_last)); }

Task<> Leaderboard::FetchAfter(Task<> earlier) {
  co_await Ended(earlier);
  co_await SyncIfNeed();
  // Taken before the request, so the time that the answer needs counts towards the interval.
  const double now = Clock::Get().ExactRealtime();
  if (_fetchedAt && now <= *_fetchedAt + static_cast<double>(_model.UpdateIntervalMs) / 1000) co_return;

  auto entries = co_await CloudRanking::FetchPlayersAsync(_model.BoardId, _model.TopN, _model.RangeN);
  // A failure clears the time along with the entries, so the next call tries again without waiting
  // out the interval.
  _fetchedAt = entries ? std::optional(now) : std::nullopt;
  _entries = std::move(entries).value_or(std::vector<LeaderboardEntry>());
  const auto player = std::ranges::find(_entries, true, &LeaderboardEntry::IsCurrentPlayer);
  if (player != _entries.end() && player->Rank >= 0) {
    Raise(LeaderboardRankChangedEvent{std::make_shared<const LeaderboardEntry>(*player)});
  }
}

// --- Writing

Task<> Leaderboard::SetPlayerScoreAsync(double score) {
  // Notes the version now and not when its turn comes, so that a reset in between is noticed.
  return _last = SubmitAfter(std::move(_last), score, VersionId());
}

Task<> Leaderboard::SubmitAfter(Task<> earlier, double score, std::string versionId) {
  co_await Ended(earlier);
  if (!IsAvailable()) co_return;
  co_await SyncIfNeed();
  // The score that was given belongs to a version that is over.
  if (VersionId() != versionId) score = static_cast<double>(Player().LeaderboardScore());

  const Submission submission{VersionId(), StringUtils::ToLower(Player().CountryCode()), score};
  // The country is part of the comparison: a new flag is sent even if the score is the same.
  if (submission == _submitted) co_return;
  if (!co_await CloudRanking::SetPlayerScoreAsync(_model.BoardId, score, submission.countryCode)) co_return;
  _submitted = submission;
  _fetchedAt.reset();
}

}  // namespace gems

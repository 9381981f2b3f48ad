#pragma once

#include "features/leaderboard/CloudRanking.h"
#include "features/leaderboard/LeaderboardModel.h"

namespace gems {

// One board. Its calls take turns, so that an older answer never replaces a newer one.
class Leaderboard : public Object {
 public:
  explicit Leaderboard(LeaderboardTableModel model) : _model(std::move(model)) {}

  // The player has one score for all boards. It begins anew with each version of this one.
  bool restartsScore = false;

  bool IsAvailable() const;
  // Asks for the version when there may be a new one.
  Task<> SyncIfNeed();
  // Does nothing while the board has neither grown old nor heard of another score.
  Task<> Fetch();
  // Does nothing when the cloud knows the score already.
  Task<> SetPlayerScoreAsync(double score);

  // From the first place on; none until the board was read, and after a failure.
  const std::vector<LeaderboardEntry>& entries() const { return _entries; }
  // None: the board never begins anew.
  std::optional<int64_t> NextResetMs() const { return _version ? _version->nextResetMs : std::nullopt; }

 private:
  struct Submission {
    std::string versionId, countryCode;
    double score = 0;
    bool operator==(const Submission&) const = default;
  };

  std::string VersionId() const { return _version ? _version->versionId : ""; }
  Task<> FetchAfter(Task<> earlier);
  Task<> SubmitAfter(Task<> earlier, double score, std::string versionId);

  LeaderboardTableModel _model;
  std::optional<CloudLeaderboardVersion> _version;
  std::vector<LeaderboardEntry> _entries;
  std::optional<double> _fetchedAt;  // real time, seconds
  std::optional<Submission> _submitted;
  Task<> _last;
};

}  // namespace gems

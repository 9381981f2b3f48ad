#pragma once

#include <functional>

#include "features/leaderboard/Leaderboard.h"

namespace gems {

// All boards that the configuration names.
class Leaderboards : public Object, public LeaderboardManager {
 public:
  // `signIn` is called when nobody is signed in at the cloud.
  explicit Leaderboards(std::function<Task<>()> signIn);
  ~Leaderboards() override;

  // Does nothing for a player who is signed in.
  Task<> SignInAsync();
  // What failed is made up for by the next call.
  Task<> InitializeAsync();
  bool Available() const override { return !_boards.empty(); }
  // The one that players see; only while there is any.
  const Leaderboard& First() const { return *_boards.front(); }

  Task<> SetPlayerScoreAsync(double score) override;
  Task<> Fetch();
  // All of this one after the other. False when there is nothing to show then.
  Task<bool> RefreshAsync();

 private:
  Task<> Initialize();

  std::function<Task<>()> _signIn;
  std::vector<Owned<Leaderboard>> _boards;
  Task<> _initialization;
};

}  // namespace gems

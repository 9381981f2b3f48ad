/*
 * Loads the boards that the configuration names and passes scores and fetches on to each of them.
 * The steps build on each other: sign in, read the configuration, sync the boards, send the score,
 * fetch. RefreshAsync goes through them in this order and turns an exception into false.
 */
#include "features/leaderboard/Leaderboards.h"

#include "foundation/components/TarvoBehaviour.h"
#include "platform/services/CloudAccounts.h"
#include "platform/tasks/Waits.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

Leaderboards::Leaderboards(std::function<Task<>()> signIn) : _signIn(std::move(signIn)) {
  ServiceManager::Register(*this);
}
Leaderboards::~Leaderboards() { ServiceManager::Unregister<Leaderboards>(); }

Task<> Leaderboards::SignInAsync() {
  if (!CloudAccounts::Get().IsSignedIn()) co_await _signIn();
}

Task<> Leaderboards::InitializeAsync() {
  // Who calls while a run is under way gets that same task. After it has ended, well or not, a new
  // run starts.
  if (_initialization.completed()) _initialization = Initialize();
  return _initialization;
}

Task<> Leaderboards::Initialize() {
  co_await SignInAsync();
  // With boards already there, a repeated run ends here and adds none twice.
  if (Available()) co_return;
  const std::string key(RemoteConfigKeys::LeaderboardModel);
  const auto model = co_await RemoteConfigManager::GetConfigAsync<LeaderboardModel>(key, true);
  for (const LeaderboardTableModel& table : model.Leaderboards) {
    auto board = Owned<Leaderboard>::Make(table);
    // Also when it isn't available at this start: no other may end its week.
    board->restartsScore = &table == &model.Leaderboards.front();
    co_await board->SyncIfNeed();
    if (board->IsAvailable()) _boards.push_back(std::move(board));
  }
}

Task<> Leaderboards::SetPlayerScoreAsync(double score) {
  std::vector<Task<>> submissions;
  for (const auto& board : _boards) submissions.push_back(board->SetPlayerScoreAsync(score));
  return WhenAll(std::move(submissions));
}

Task<> Leaderboards::Fetch() {
  std::vector<Task<>> fetches;
  for (const auto& board : _boards) fetches.push_back(board->Fetch());
  return WhenAll(std::move(fetches));
}

Task<bool> Leaderboards::RefreshAsync() {
  try {
    co_await InitializeAsync();
    // The score goes out before the fetch, so that the ranking read back can count it.
    co_await SetPlayerScoreAsync(static_cast<double>(AppContext::Get().account->LeaderboardScore()));
    co_await Fetch();
  } catch (const std::exception&) {
    LogCurrentException("Leaderboards::RefreshAsync");
    co_return false;
  }
  // Available() has to come first, since First() needs a board.
  co_return Available() && !First().entries().empty();
}

}  // namespace gems

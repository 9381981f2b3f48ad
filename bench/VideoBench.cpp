/*
 * Plays a simulated hour in each of seven editions to see whether videos after wins make a player
 * too rich. At each step the loop closes or uses an open popup, decides in a waiting round, or
 * starts a new one. Result listens for the end of rounds and keeps the last win until the loop
 * takes it. The balance at the end decides whether the run is reported as an error.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "app/App.h"
#include "foundation/events/Observer.h"
#include "foundation/events/PlayEvents.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/menu/BaseCellGameMenu.h"
#include "frame/menu/BaseStepGameMenu.h"
#include "games/board/cells/CellMachine.h"
#include "platform/services/ServiceSwitches.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

// What the round has paid that has ended last.
struct Result : Object {
  int64_t won = 0;

  Result() { Observer::Get<FinishEvent>().SubscribePrimary(*this, &Result::Hear); }
  void Hear(const FinishEvent& round) { won = round.WinAmount; }
};

// Takes what was reached, or else goes on.
void Decide(BaseMainMenu& home) {
  if (auto* steps = dynamic_cast<BaseStepGameMenu*>(&home)) {
    return steps->CanTake() ? steps->Take() : steps->Step();
  }
  // Neither cast is checked: a home screen that isn't a step game must be a cell game whose
  // machine is a CellMachine. Keep to this when adding editions to kRows.
  auto& cells = static_cast<BaseCellGameMenu&>(home);
  Button& take = *cells.ControlGroup().payoutButton;
  // The payout button is also pressed when no cell is left, which keeps front() from being called
  // on an empty list.
  const auto closed = static_cast<CellMachine&>(cells.Machine()).PlayableCells();
  (take.IsUsable() || closed.empty() ? take : *closed.front()->button).Click();
}

// What an hour brings to somebody who begins with 1000 gems, stakes up to a quarter of what he has, and has each win
// raised by a video of half a minute.
void VideoAfterEachWin(benchmark::State& state, TarvoApp edition) {
  constexpr double kFrame = 0.02, kBetweenTaps = 0.2, kVideo = 30;
  for (auto _ : state) {
    App app(edition, {});
    ServiceSwitches::Get().Set(R"(remote tutorials {"tutorials_data": []})");
    ServiceSwitches::Get().Set("remote auto_lb []");
    const auto wait = [&](double seconds) {
      for (; seconds > 0; seconds -= kFrame) app.engine.Frame(kFrame);
    };
    wait(12);
    Random::Default().Seed(static_cast<uint64_t>(state.range(0)));
    auto& home = *app.engine.scene.Find<BaseMainMenu>();
    const IMenuService& menus = MenuManager::Service();
    const AccountViewModel& account = *AppContext::Get().account;
    const auto result = Owned<Result>::Make();
    for (double now = 0; now < 3600; now += kBetweenTaps) {
      wait(kBetweenTaps);
      // Nothing is pressed while screens change; the step still counts towards the hour.
      if (menus.IsNavigating()) continue;
      if (menus.CurrentMenu() != MenuType::Main) {
        const Node& popup = menus.GetMenu(menus.CurrentMenu())->node();
        auto* video = popup.GetInChildren<BaseRewardedVideoBtn>();
        // The win is set to 0 even if the popup offers no video, so it can be raised once at most.
        // On the next step nothing is left to raise, and the popup is closed.
        if (std::exchange(result->won, 0) > 0 && video) {
          video->OnWatchRewardClicked();
          // The time of the video is added to the hour as well, so watching leaves less time for
          // rounds.
          wait(kVideo), now += kVideo;
        } else {
          MenuManager::ReturnPreviousMenu();
        }
      } else if (home.IsPlayerAwaited()) {
        Decide(home);
      } else if (!home.IsGameRunning()) {
        const std::vector<int64_t> bets = home.ControlGroup().betController->bets();
        // The highest bet within a quarter of the balance; bets must be in rising order. With 1000
        // gems and bets of 10, 50, 200 and 500, the limit is 250, above points to 500, and index 2
        // is chosen. If even the first bet is too high, max keeps the index at 0.
        const auto above = std::ranges::upper_bound(bets, account.SoftCurrencyBalance() / 4);
        home.ControlGroup().UpdateBets(bets, home.RewardedBetStartIndex(),
                                       std::max(0, static_cast<int>(above - bets.begin()) - 1));
        // Too poor for the chosen bet, the player stops and the hour ends early.
        if (account.SoftCurrencyBalance() < home.CurrentBet()) break;
        home.Play(false);
      }
    }
    state.counters = {{"gems", account.SoftCurrencyBalance()}, {"plays", account.TotalPlayCount()}};
    if (account.SoftCurrencyBalance() > 100'000) state.SkipWithError("videos print gems");
  }
}

// Runs before main, so the rows are registered when the library looks for them. Seeds 1 to 3 give
// each edition three rows.
const int kRows = [] {
  for (const TarvoApp edition : {TarvoApp::Dravik, TarvoApp::Mines, TarvoApp::Ferunt, TarvoApp::Forge,
                                 TarvoApp::Glendor, TarvoApp::Pollarn, TarvoApp::Vestrel}) {
    const std::string name = "VideoAfterEachWin/" + std::string(NameOf(edition));
    benchmark::RegisterBenchmark(name.c_str(), VideoAfterEachWin, edition)
        ->ArgName("seed")
        ->DenseRange(1, 3)
        ->Iterations(1)
        ->Unit(benchmark::kSecond);
  }
  return 0;
}();

}  // namespace
}  // namespace gems

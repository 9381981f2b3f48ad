#include "app/OffscreenRound.h"

#include <fmt/format.h>

#include "app/App.h"
#include "app/GameManager.h"
#include "foundation/events/PlayEvents.h"
#include "frame/menu/BaseMainMenu.h"
#include "platform/app/Display.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr double kFrame = 1.0 / 60, kPatience = 60;  // seconds on the app's clock
constexpr int kBetweenTouches = 60;                  // frames

class Witness : public Object {
 public:
  Witness() {
    Observer::Get<PlayEvent>().Subscribe(*this, &Witness::OnPlay);
    Observer::Get<FinishEvent>().Subscribe(*this, &Witness::OnFinish);
    Observer::Get<GameStateChangedEvent>().Subscribe(*this, &Witness::OnStateChanged);
  }
  int64_t bet = 0, won = 0;
  bool hasBegun = false, hasEnded = false;

 private:
  void OnPlay(const PlayEvent& play) { bet = play.BetAmount; }
  // Some tables wait for the player with their next bets.
  void OnFinish(const FinishEvent& finish) {
    won += finish.WinAmount;
    hasEnded = true;
  }
  void OnStateChanged(const GameStateChangedEvent& change) {
    if (change.IsRunning) hasBegun = true;
    hasEnded = hasBegun && !change.IsRunning;
  }
};

template <typename Condition>
bool FramesUntil(Engine& engine, Condition isTrue) {
  for (double time = 0; time < kPatience; time += kFrame) {
    if (isTrue()) return true;
    engine.Frame(kFrame);
  }
  return false;
}

// What a newcomer would be pointed at: on a betting table first a field, then Play.
void TouchHint(BaseMainMenu& home) {
  const auto& provider = home.ControlGroup().clickAssistProvider;
  if (!provider || home.Machine().IsRunning || !home.Machine().IsReadyToUse()) return;
  const Ref<Node> target = provider->GetHintTarget();
  if (!target) return;
  if (auto* button = target->GetInChildren<Button>()) button->Click();
}

}  // namespace

bool PlayOffscreenRound(App& app, Display& display, const std::string& pictureFile) {
  Engine& engine = app.engine;
  engine.screen.Resize(display.surface.width(), display.surface.height());
  const auto witness = Owned<Witness>::Make();
  auto* home = engine.scene.Find<BaseMainMenu>();
  AccountViewModel& account = GameManager::Instance()->Account();

  const bool isReady =
      FramesUntil(engine, [&] { return home->IsShowing() && home->Machine().IsReadyToUse(); });
  // Again and again, since a table that is laid out anew has given back its chips.
  const auto isPlayed = [&, frame = 0]() mutable {
    if (witness->hasEnded || home->IsPlayerAwaited()) return true;
    if (frame++ % kBetweenTouches == 0) TouchHint(*home);
    return false;
  };
  if (!isReady || !FramesUntil(engine, isPlayed)) {
    fmt::print("The round did not come to its end.\n");
    return false;
  }
  for (int frame = 0; frame < 60; ++frame) engine.Frame(kFrame);
  display.Show(engine);
  SavePng(display.surface.Read(), pictureFile);
  engine.Quit();  // credits what a popup still offers
  fmt::print("Bet {}, won {}, balance {}. The picture is {}\n", witness->bet, witness->won,
             account.SoftCurrencyBalance(), pictureFile);
  return true;
}

}  // namespace gems

#include "app/OffscreenRound.h"

#include <fmt/format.h>

#include "app/App.h"
#include "app/GameManager.h"
#include "foundation/events/PlayEvents.h"
#include "frame/menu/BaseMainMenu.h"
#include "platform/app/Display.h"
#include "platform/canvas/touch/TouchInput.h"
#include "tutorial/ui/TutorialPointer.h"
#include "ui/menus/MenuManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr double kFrame = 1.0 / 60, kPatience = 120;  // seconds on the app's clock
constexpr int kBetweenTouches = 60;                   // frames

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
  void OnPlay(const PlayEvent& play) { bet += play.BetAmount; }  // some games take it for each step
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

// Right of the middle: where one button was before the round there may be two now.
Vec2 FingerOn(const Node& target) {
  const Rect area = target.LocalRect();
  return target.ToCanvas() * (area.center() + Vec2{area.size().x / 4, 0});
}

// What a newcomer touches: that which a hand points at; else what it would point at before the round, whatever
// that says by now. Where that has left the screen, there is only the game itself to touch.
Ref<Node> NextTarget(BaseMainMenu& home) {
  if (const auto* hand = Scene::Get().Find<TutorialPointer>(false)) return hand->target();
  const auto& provider = home.ControlGroup().clickAssistProvider;
  const Ref<Node> hint = provider ? provider->GetHintTarget() : nullptr;
  if (!hint || Scene::Get().root().LocalRect().Contains(FingerOn(*hint))) return hint;
  const auto* choice = home.Machine().GetInChildren<Button>();
  return choice ? Ref<Node>(choice->node()) : nullptr;
}

void TouchNext(Engine& engine, BaseMainMenu& home) {
  // An offer, such as to go on after a bomb for a video.
  if (MenuManager::Service().CurrentMenu() != MenuType::Main) return MenuManager::ReturnPreviousMenu();
  const BaseMachine& machine = home.Machine();
  if (!home.IsPlayerAwaited() && (machine.IsRunning || !machine.IsReadyToUse())) return;
  const Ref<Node> target = NextTarget(home);
  if (!target) return;
  const Vec2 point = FingerOn(*target);
  TouchInput::Get().Down(0, point);
  engine.Frame(kFrame);
  TouchInput::Get().Up(0, point);
}

// Without the host, who would explain the next round.
void LookAtResult(Engine& engine, double seconds) {
  auto& lessons = ServiceManager::Get<ITutorialService>();
  for (double time = 0; time < seconds; time += kFrame) {
    engine.Frame(kFrame);
    if (BaseTutorial* lesson = lessons.CurrentTutorial()) lessons.StopTutorial(*lesson);
  }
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
    if (!witness->hasEnded && frame++ % kBetweenTouches == 0) TouchNext(engine, *home);
    return witness->hasEnded;
  };
  if (!isReady || !FramesUntil(engine, isPlayed)) {
    fmt::print("The round did not come to its end.\n");
    return false;
  }
  LookAtResult(engine, 1);
  // There the amount is counted before the buttons come.
  if (MenuManager::Service().CurrentMenu() == MenuType::RewardCollect) LookAtResult(engine, 2);
  display.Show(engine);
  SavePng(display.surface.Read(), pictureFile);
  engine.Quit();  // credits what a popup still offers
  fmt::print("Bet {}, won {}, balance {}. The picture is {}\n", witness->bet, witness->won,
             account.SoftCurrencyBalance(), pictureFile);
  return true;
}

}  // namespace gems

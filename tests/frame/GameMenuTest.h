/*
 * Runs a complete app around one game screen, so that tests can play it, reconfigure it and
 * restart it. The constructor empties the data folder and calls Start, which feeds the remote
 * values, loads the configuration and the account, registers the popups and opens the screen
 * through MenuManager. After that, time passes only when a test calls Wait or a method that runs
 * frames itself. The folder outlives the App object, which is what lets a restarted game find its
 * earlier state.
 */
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <optional>

#include "NoTutorials.h"
#include "TestFolder.h"
#include "frame/menu/BaseMainMenu.h"
#include "frame/popups/ResultMenu.h"
#include "frame/popups/RewardCollect.h"
#include "frame/screens/FinishMenu.h"
#include "platform/app/Engine.h"
#include "platform/objects/Templates.h"
#include "platform/services/ServiceSwitches.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"

namespace gems {

class FakeStore : public BaseMenu {
 public:
  gems::MenuType MenuType() const override { return gems::MenuType::Store; }
};

// A phone on which the app runs with a game of the test's own as its home screen. The player begins with 1000
// gems.
template <typename Menu, typename Model>
class GameMenuTest : public testing::Test {
 public:
  GameMenuTest(void (*buildScreen)(Node&), std::string record)
      : _buildScreen(buildScreen), _record(std::move(record)) {
    // Only a new test clears the folder; Start must not, as KillAndRestart relies on what was
    // stored there.
    std::filesystem::remove_all(_folder);
    Start();
  }

  void Start() {
    _app.emplace(_folder);
    auto& remote = ServiceSwitches::Get().remoteValues;
    // Both values have to be in place before InitializeAsync below, and the key "game" has to
    // match the name given to GameKind::Of.
    remote["starting_chip"] = 1000;
    remote["game"] = Json::Parse(_record);
    GameConfigs& configs = GameConfigs::Instance();
    configs.Games = {GameKind::Of<Model>("game", {configs.TarvoApp})};
    _app->context.account = _app->account.get();
    _app->context.configs = &configs;
    RemoteConfigManager::InitializeAsync().Forget();
    Wait(1);
    configs.ReloadFromRemote().Forget();
    Wait(1);
    _app->account->InitializeAccount();
    _app->account->InitializeInventory();
    _app->account->TryClaimFirstSessionReward();

    Templates& templates = Templates::Get();
    // The popups are registered before the MenuManager starts, so that they can be built by name
    // when a game asks for them.
    templates.Register("Prefabs/Menu/Result", BuildResultMenu);
    templates.Register("Prefabs/Menu/RewardCollect", BuildRewardCollect);
    templates.Register("Prefabs/Menu/Finish", BuildFinish);
    templates.Register("Prefabs/Menu/Store", [](Node& node) { node.Add<FakeStore>(); });

    Node& root = _app->engine.scene.root();
    root.Add<FeedbackManager>();
    root.Add<NoTutorials>();
    Node& scene = root.Build("Scene", [build = _buildScreen](Node& node) {
      node.SetPlace(Stretch{});
      auto& menus = node.Add<MenuManager>();
      menus.menuParent = node;
      menus.initialMenu = MenuType::Main;
      Node& screen = node.AddChild("Main", Stretch{});
      screen.SetActive(false);
      build(screen);
      menus.constantMenus.emplace_back(screen.Get<BaseMenu>());
    });
    scene.Get<MenuManager>()->InitializeAsync().Forget();
    // A restart builds a new scene, so menu is set anew here. References a test took from the old
    // screen are dead by then.
    menu = scene.Child("Main")->Get<Menu>();
    Wait(0.1);
  }

  // It arrives from afar while the player plays.
  void Configure(std::string record) {
    _record = std::move(record);
    ServiceSwitches::Get().remoteValues["game"] = Json::Parse(_record);
    RemoteConfigManager::InitializeAsync().Forget();
    GameConfigs::Instance().ReloadFromRemote().Forget();
    Wait(0.3);
  }

  // Without any farewell: only what the last frame has committed is left.
  void KillAndRestart() {
    // One more frame commits the latest changes and Flush writes them out. No round is stopped and
    // Quit is not called.
    _app->engine.Frame(0.01);
    _app->engine.store->Flush();
    _app.reset();
    Start();
  }

  void Wait(double seconds) {
    // Steps of 0.01 leave a tiny rest from rounding; stopping at 0.001 keeps that rest from adding
    // one more frame.
    for (; seconds > 0.001; seconds -= 0.01) _app->engine.Frame(0.01);
  }
  int64_t Gems() const { return _app->account->SoftCurrencyBalance(); }
  static MenuType CurrentMenu() { return MenuManager::Service().CurrentMenu(); }
  template <typename Popup>
  static Popup& Opened() {
    // The cast is unchecked: the caller must be sure that the current menu is a Popup, or check
    // CurrentMenu first.
    return static_cast<Popup&>(*MenuManager::Service().GetMenu(CurrentMenu()));
  }

  Ref<Menu> menu;

 private:
  struct App {
    // Each start begins at the same moment, so a restart takes no time on the clock.
    explicit App(const std::string& folder) : engine({.dataFolder = folder, .utcNowMs = 1'700'000'000'000}) {}
    Engine engine;
    AppContext context;
    // Declared after the engine, so it is destroyed before it.
    Owned<AccountViewModel> account = Owned<AccountViewModel>::Make();
  };

  void (*_buildScreen)(Node&);
  std::string _record;
  std::string _folder = TestFolder("game_menu");
  std::optional<App> _app;
};

}  // namespace gems

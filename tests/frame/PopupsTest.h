/*
 * Puts a menu manager with a bare home screen into a simulated engine and opens other menus above
 * it. SetUp loads the remote values, then the configurations, then the account, and builds the
 * scene last. Googletest calls SetUp after the constructors, so what a derived test registers in
 * its constructor is already there. Open and WatchVideo then act on the running scene, the one by
 * navigating, the other by raising an event.
 */
#pragma once

#include <gtest/gtest.h>

#include "foundation/events/AdPlaces.h"
#include "foundation/events/PlayEvents.h"
#include "platform/app/Engine.h"
#include "platform/objects/Templates.h"
#include "platform/services/ServiceSwitches.h"
#include "services/adverts/AdResults.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/BaseMenu.h"
#include "ui/menus/MenuManager.h"

namespace gems {

// The home screen of a player with 500 gems, and what opens above it. The constructor of a test registers that, and
// says what is configured.
struct PopupsTest : testing::Test {
  Engine engine{{.utcNowMs = 1'700'000'000'000}};
  Node& root = engine.scene.root();
  Owned<AccountViewModel> account = Owned<AccountViewModel>::Make();
  AppContext context;

  void SetUp() override {
    GameConfigs& configs = GameConfigs::Instance();
    context.account = account.get();
    context.configs = &configs;
    configs.Games = {GameKind::Of<NoRules>("none", {configs.TarvoApp})};
    ServiceSwitches::Get().remoteValues["starting_chip"] = 500;
    RemoteConfigManager::InitializeAsync().Forget();
    // The asynchronous step before this is started without being awaited, so frames have to run
    // before the next step relies on its result.
    Wait(1);
    configs.ReloadFromRemote().Forget();
    Wait(1);
    account->InitializeAccount();
    account->InitializeInventory();
    account->TryClaimFirstSessionReward();

    root.Add<FeedbackManager>();
    Node& scene = root.Build("Scene", [](Node& node) {
      node.SetPlace(Stretch{});
      auto& manager = node.Add<MenuManager>();
      manager.menuParent = node;
      manager.initialMenu = MenuType::Main;
      auto& home = node.AddChild("Main", Stretch{}).Add<HomeScreen>();
      home.isRoot = true;
      home.node().SetActive(false);
      manager.constantMenus.emplace_back(home);
    });
    scene.Get<MenuManager>()->InitializeAsync().Forget();
  }

  void Wait(double seconds) {
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
  template <typename Menu>
  static Menu& Open(MenuType type, MenuParam param = {}) {
    MenuManager::Navigate(type, std::move(param));
    // The cast is unchecked: Menu has to fit what is registered for this type.
    return static_cast<Menu&>(*MenuManager::Service().GetMenu(type));
  }
  // No advert is played here: the event alone is raised, so a test can choose place and status and
  // needs no waiting time.
  static void WatchVideo(AdPlaces place, StatusCode status = StatusCode::Success) {
    RewardedVideoShowCompleteArgs show;
    show.Status = status;
    show.Place = NameOf(place);
    Raise(RewardedVideoCompleteEvent{show});
  }

 private:
  struct HomeScreen : BaseMenu {
    gems::MenuType MenuType() const override { return gems::MenuType::Main; }
  };
  struct NoRules {
    void Visit(auto&) {}
  };
};

}  // namespace gems

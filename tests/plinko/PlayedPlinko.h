/*
 * Sets up a whole game for the Plinko tests and offers the steps they share: waiting, choosing a
 * board, reading slots and balance. The constructor feeds the remote values in, loads account and
 * configs, builds the home screen and returns once the board is ready. Time passes only when a
 * test asks for frames, so events raised between two waits fall into the same moment.
 */
#pragma once

#include "NoTutorials.h"
#include "foundation/events/EconomyEvents.h"
#include "games/Games.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "platform/app/Engine.h"
#include "platform/services/ServiceSwitches.h"
#include "services/adverts/AdMedianHelper.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"

namespace gems {

// A player with a thousand gems in front of the game, whose board stands.
struct PlayedPlinko {
  // Declared first, so it exists before the account is made and is destroyed after it.
  Engine engine;
  AppContext context;
  Owned<AccountViewModel> account;
  // Belongs to the scene; this is only a pointer to it.
  PlinkoMainMenu* menu = nullptr;

  using RemoteValues = std::map<std::string, Json, std::less<>>;

  explicit PlayedPlinko(Engine::Options options = {.utcNowMs = 1'700'000'000'000},
                        RemoteValues remoteValues = {})
      : engine(options), account(Owned<AccountViewModel>::Make()) {
    // A fixed seed makes the falls repeatable from run to run.
    Random::Default().Seed(7);
    // Has to happen before the remote config is initialized below, which reads these values.
    ServiceSwitches::Get().remoteValues = std::move(remoteValues);
    context.account = account.get();
    context.configs = &GameConfigs::Instance();
    context.configs->Games = {PlinkoGame().kind};
    RemoteConfigManager::InitializeAsync().Forget();
    account->InitializeAccount();
    account->InitializeInventory();
    context.configs->Load().Forget();
    context.configs->ReloadFromRemote().Forget();
    // The tasks above were started without being awaited; these frames let them finish before the
    // reward is claimed.
    Wait(4);
    account->TryClaimFirstSessionReward();

    Node& root = engine.scene.root();
    root.Add<FeedbackManager>();
    root.Add<NoTutorials>();
    AdMedianHelper::Instance().Enable();
    root.Build("Scene", [this](Node& scene) {
      scene.SetPlace(Stretch{});
      auto& menus = scene.Add<MenuManager>();
      menus.menuParent = scene;
      Node& screen = scene.AddChild("Main", Stretch{});
      // Stays inactive while it is built; the menu manager opens it as its initial menu.
      screen.SetActive(false);
      PlinkoGame().buildHomeScreen(screen);
      menu = screen.Get<PlinkoMainMenu>();
      menus.constantMenus = {menu};
      menus.initialMenu = MenuType::Main;
    });
    menu->LoadMachineData();
    MenuManager::Service().InitializeAsync().Forget();
    WaitUntil([this] { return menu->IsShowing() && machine().IsReadyToUse(); });
    Wait(1);
  }

  PlinkoMachine& machine() { return *menu->machine; }
  int64_t Gems() const { return account->SoftCurrencyBalance(); }
  Slot& SlotAt(int index) { return *machine().slotController->SpawnedSlots().at(index); }

  void Wait(double seconds) {
    // Sixtieths don't subtract exactly, so a tiny rest is ignored: Wait(1) is 60 frames and not
    // 61.
    for (; seconds > 0.001; seconds -= 1.0 / 60) engine.Frame(1.0 / 60);
  }
  template <typename Condition>
  bool WaitUntil(Condition isTrue, double seconds = 30) {
    // Asks before each frame, so a condition that already holds costs no time.
    for (; seconds > 0; seconds -= 1.0 / 60) {
      if (isTrue()) return true;
      engine.Frame(1.0 / 60);
    }
    return false;
  }
  bool WaitForChips() {
    // Returns true at once if no round is running, so a round must have been started before.
    return WaitUntil([this] { return !machine().IsRunning; });
  }
  void ChooseBoard(int index) {
    // Also puts the risk back to 0; a test that needs another one sets it afterwards.
    menu->ControlGroup().selectionController->ConfigureSelectedIndices(0, index);
    menu->UpdateBoard();
    WaitUntil([this] { return machine().IsReadyToUse(); });
    Wait(1);
  }
};

}  // namespace gems

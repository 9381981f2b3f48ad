/*
 * Puts one edition together before its first frame. The constructor first makes the engine with
 * the edition's store name, then fills the process-wide singletons and registers popups and
 * previews, and builds the scene last. That order matters, since creating the scene also creates
 * the game manager, which takes hold of the shared configuration. Boot and home screen are built
 * at once but stay switched off; popups and previews are registered as functions to build from.
 */
#include "app/App.h"

#include "app/GameManager.h"
#include "app/Popups.h"
#include "features/achievements/AchievementService.h"
#include "features/endless_chain/EndlessChainButton.h"
#include "foundation/logging/Logger.h"
#include "frame/lobby/Lobby.h"
#include "frame/screens/Boot.h"
#include "frame/screens/GamePreview.h"
#include "games/Games.h"
#include "platform/objects/Templates.h"
#include "platform/services/Device.h"
#include "platform/services/ServiceSwitches.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/GameConfigs.h"
#include "tutorial/core/TutorialController.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Theme.h"

namespace gems {
namespace {

// Waits in the scene until the menu manager shows it.
void AddScreen(MenuManager& menus, std::string name, void (*build)(Node&)) {
  // The builder has to put a BaseMenu on this very node, because that is what the menu manager's
  // list receives.
  Node& screen = menus.menuParent->AddChild(std::move(name), Stretch{});
  screen.SetActive(false);
  build(screen);
  menus.constantMenus.emplace_back(screen.Get<BaseMenu>());
}

// What all games offer, beside the frame's own buttons.
void AddFeatureButtons(BaseMainMenu& home) {
  BuildEndlessChainButton(AddToLobbyColumn(home, "EndlessChain"));
}

// The manager comes first, since all others read the profile that it holds.
void BuildFirstScene(Node& root, const Game& game) {
  const BuildScope scope;
  root.AddChild("GameManager").Add<GameManager>();

  auto& menus = root.AddChild("Menus", Stretch{}).Add<MenuManager>();
  menus.menuParent = root.AddChild("SafeArea", Stretch{});
  menus.menuParent->Add<SafeArea>();
  AddScreen(menus, "Boot", BuildBoot);
  AddScreen(menus, "Main", game.buildHomeScreen);
  // Finds the screen by the name given one step before, so both strings must change together.
  // Feature buttons and tutorials need the finished home screen.
  auto& home = *menus.menuParent->Child("Main")->Get<BaseMainMenu>();
  AddFeatureButtons(home);
  AddHomeTutorials(home);

  root.AddChild("Achievements").Add<AchievementService>();
  BuildFeedbackManager(root.AddChild("Feedback"));
  BuildTutorials(root.AddChild("Tutorials", Stretch{}));
}

// What "More games" of other editions show of ours, by its address in the content catalogue.
void RegisterPreviews() {
  for (const TarvoApp edition : PlayableEditions()) {
    const Game& game = GameOf(edition);
    // The builder keeps a reference to the game, not a copy, so what GameOf returns has to outlive
    // the registered template.
    Templates::Get().Register("Previews/" + EditionName(edition), [&game](Node& card) {
      BuildGamePreview(card, {game.title, game.mood, game.hero});
    });
  }
}

Engine::Options ForEdition(TarvoApp edition, Engine::Options options) {
  options.storeName = EditionName(edition);
  return options;
}

}  // namespace

App::App(TarvoApp edition, Engine::Options options) : engine(ForEdition(edition, options)) {
  // Still filled here, because ForEdition worked on its own copy of the options.
  ServiceSwitches::Get().folder = options.dataFolder;
  Device::Get().appName = EditionName(edition);
  Logger::Init();
  GameConfigs& configs = GameConfigs::Instance();
  configs.TarvoApp = edition;
  for (const Game& game : Games()) configs.Games.push_back(game.kind);
  RegisterPopups();
  RegisterPreviews();
  const Game& game = GameOf(edition);
  Theme::Get().mood = game.mood;
  BuildFirstScene(engine.scene.root(), game);
}

}  // namespace gems

/*
 * Puts the whole screen together, from the forest to the tutorial. BuildVestrel creates the menu
 * first and hands it to the helpers, which add their nodes and store references in the menu or its
 * machine. The order of the calls matters, as later helpers use what earlier ones stored. Within
 * the scene the order of adding is also the order of drawing, from the trees at the back to the
 * countdown in front.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Experience.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/board/vestrel/VestrelMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ClickTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

// Forest, temple and path, with the hen on it.
void AddScene(VestrelMenu& menu, Node& room) {
  const Mood& mood = MoodOf(room);
  Node& scene = room.AddChild("Scene", Place::Bottom({}, {940, TempleWay::kSize.y}));
  scene.Add<FitsRoom>().largest = 1.08f;
  constexpr float kHorizon = TempleWay::kHorizon;
  constexpr struct {
    float x, size;
  } kTrees[] = {{-314, 0.96f}, {314, 0.96f}, {-240, 0.8f}, {240, 0.8f},
                {-380, 1.2f},  {380, 1.2f},  {-460, 1.5f}, {460, 1.5f}};
  for (const auto& [x, size] : kTrees) {
    Picture(scene, Place::Bottom({x, kHorizon - 12}, Vec2{160, 220} * size), "art/tree").touchable = false;
  }
  constexpr Place kTemple = Place::Bottom({0, kHorizon - 4}, {440, 275});
  Picture(scene, kTemple, "art/paths/temple").touchable = false;
  Glow(scene, Place::Bottom({0, kHorizon - 60}, {360, 320}), mood.light.WithAlpha(0.5f));
  // The ground starts at -20 and is kHorizon + 20 high, so its top is at the horizon. Added after
  // the trees and the temple, it covers their feet, which reach 12 and 4 below that line.
  Node& ground = AddBody(
      scene, "Ground", Place::Bottom({0, -20}, {kGroundWidth, kHorizon + 20}), 0, [](const Mood& forest) {
        return Panel::Layers{
            {.fill = {Mix(forest.deep, forest.abyss, 0.15f), Mix(forest.body, forest.abyss, 0.35f)}}};
      });
  Glow(ground, Place::Top({0, 120}, {1240, 300}), mood.light.WithAlpha(0.28f));

  auto& machine = scene.Add<TempleMachine>();
  menu.machine = machine;
  // Scenery and boulders lie over the path, and the hens, added later, in front of both.
  machine.path = AddTemplePath(scene);
  machine.propSpawner = AddTempleProps(scene);
  machine.obstacleSpawner = AddBoulders(scene);
  // Behind the temple, out of its door and onto the path.
  Node& templeLight = scene.AddChild("TempleLight", Stretch{});
  machine.templeLight = templeLight.Add<CanvasGroup>();
  // One alpha governs the warmth, the second temple and its glow together, and they start unseen.
  machine.templeLight->alpha = 0;
  AddWarmth(templeLight, Place::Bottom({0, kHorizon - 370}, {1320, 1000}));
  // The temple is drawn again at the same place, because the warmth would otherwise cover it.
  Picture(templeLight, kTemple, "art/paths/temple").touchable = false;
  Glow(templeLight, Place::Bottom({0, kHorizon - 110}, {420, 340}), Warm::Main);
  menu.characters = AddHenChoice(menu, scene.AddChild("Hens", Stretch{}), BuildRunningHen);
  machine.laneSelectionCountdownView = AddCountdown(scene, Place::Bottom({0, kHorizon - 244}, {196, 196}));
}

void AddTutorials(VestrelMenu& menu) {
  auto& lanes = TutorialsOf(menu).Add<ClickTutorial>(TutorialType::FirstStepTutorial);
  lanes.findButtons = [&menu] {
    std::vector<Ref<Node>> buttons;
    for (const auto& lane : menu.ControlGroup().laneButtons) buttons.emplace_back(lane->node());
    return buttons;
  };
  lanes.words = [] { return Localized("VESTREL.TUTORIAL_LANES"); };
  // Reads laneButtons at once, while findButtons reads them when called, so the panel must already
  // be built.
  lanes.wordsAt = WordsPlace{WordsPlace::Above, menu.ControlGroup().laneButtons.front()->node()};
}

void BuildVestrel(Node& screen) {
  auto& menu = screen.Add<VestrelMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.7f}, .radius = {760, 624}, .strength = 0.35f});
  Node& room = screen.AddChild("Room", Stretch{.bottom = PanelHeight::Betting});
  AddLobby(menu);
  AddScene(menu, room);
  // Must follow AddScene, which sets menu.machine.
  menu.machine->multiplierBoard = AddMultiplierBoard(screen);
  AddVestrelPanel(menu);
  // A run waits for nobody: what opens another screen rests until it is over.
  Node& level = screen.GetInChildren<ExperienceBar>()->node();
  for (Node* panel : {screen.Descendant("Balance"), screen.Descendant("art/i-settings"), &level}) {
    // A panel that already has a CanvasGroup keeps that one.
    menu.blockedPanelsWhilePlaying.emplace_back(panel->GetOrAdd<CanvasGroup>());
  }
  ShortenLobbyColumn(menu, 6);  // the hen may run below
  menu.effectCreator = AddVFXSpawner(screen, BuildGemVFX);
  AddTutorials(menu);
}

}  // namespace

Game VestrelGame() {
  return {GameKind::Of<VestrelModel>("game_machine_model", {TarvoApp::Vestrel}),
          Moods::Forest,
          BuildVestrel,
          "Vestrel",
          {"art/paths/idol"}};
}

}  // namespace gems

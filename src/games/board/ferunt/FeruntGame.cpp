/*
 * Builds the screen of the tower game and describes the game to the shell. BuildFerunt adds the
 * menu first, because the later parts are stored in it or built around it. AddTower makes the
 * machine and fills in what it works with: scroll view, grid, window template, prices, climber and
 * the lights of the roof. The sizes here and the layout in FeruntMachine belong together: the
 * machine measures the foot and roof from these nodes and adds the rows between them.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/board/ferunt/FeruntMenu.h"
#include "games/board/ferunt/FeruntTutorials.h"
#include "games/board/ferunt/TowerWindow.h"
#include "platform/canvas/RectMask.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

constexpr float kTopBar = 150;
constexpr float kWall = 780, kGap = 12;
constexpr float kRoof = 270;
constexpr float kFoot = 24;

void AddPanel(FeruntMenu& menu) {
  auto& panel = ControlPanel<MineGameControlGroup>(menu);
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/boards/i-tower", Localized("FERUNT.ROWS"));
  PlayButton(panel);
  TakeButton(panel).onClick.Add(menu, &FeruntMenu::OnPayoutButtonClick);
  KeepBetReadable(panel);
}

// --- The tower

void AddStars(Node& screen) {
  constexpr struct {
    Vec2 at;  // from the middle of the upper edge
    float size;
  } kStars[] = {{{-330, -210}, 6}, {{-240, -190}, 4}, {{260, -210}, 6},
                {{340, -330}, 5},  {{-290, -400}, 4}, {{-360, -330}, 4}};
  for (const auto& [at, size] : kStars) {
    AddBody(screen, "Star", Place{{0.5f, 1}, at, {size, size}}, Panel::kPill,
            [](const Mood& mood) { return Panel::Layers{{.fill = mood.ink.WithAlpha(0.8f)}}; });
  }
}

// Shared by the turret, the battlements and the ledge. The colours come from the mood passed in,
// so the stone fits whichever one is used.
Panel::Layers Stone(const Mood& mood) {
  return {{.fill = Mix(mood.abyss, mood.body, 0.4f), .shift = {0, -5}},
          {.fill = {Mix(mood.raised, mood.light, 0.12f), Mix(mood.body, mood.raised, 0.7f)}},
          Bodies::Rim(mood.light, 0.5f, 0.2f)};
}

// The treasure that the climb is for.
void AddRoof(FeruntMachine& machine, Node& tower) {
  Node& roof = tower.AddChild("Roof", Place::Top({}, {kWall, kRoof}));
  const auto above = [](Vec2 at, Vec2 size) { return Place::Bottom(at, size); };
  Panel& glow = Glow(roof, above({0, -80}, {660, 500}), Warm::Ember.WithAlpha(0.5f));
  // Rebuild hides this and TakeTreasure plays it once the top is reached.
  machine.flare = AddHalos(roof, above({0, 40}, {}), {420, 560});
  AddWarmth(machine.flare->node(), Place::Center({}, {600, 540})).node().SetAsFirstSibling();
  Node& turret = AddBody(roof, "Turret", above({0, 8}, {248, 140}), 14, Stone);
  Picture(roof, above({0, 126}, {316, 136}), "art/boards/turret");
  Node& door = AddBody(turret, "Door", Place::Bottom({0, -50}, {124, 174}), 62, [](const Mood&) {
    return Panel::Layers{{.fill = {Color::Hex(0xFFE9B8), Color::Hex(0xF08A2A)}}};
  });
  Gem(door, Place::Bottom({0, 58}, {104, 104}));
  for (int i = 0; i < 8; ++i) {
    // The eight places run from -341 to 341.5. These two, at -48.5 and 49, would stand in the
    // turret, which is 248 wide around the middle.
    if (i == 3 || i == 4) continue;
    AddBody(roof, "Merlon", above({-341 + static_cast<float>(i) * 97.5f, -20}, {85, 72}), 16, Stone);
  }
  // The target of the climber's last jump.
  machine.turret = door;
  // Faded together by the machine: to 0.3 when the lights go out, back to 1 for a new tower. The
  // gem is a child of the door and dims with it.
  machine.treasure = {glow.node().Add<CanvasGroup>(), door.Add<CanvasGroup>()};
}

void DressWall(Node& wall) {
  Dress(wall, 10, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Mix(mood.body, mood.raised, 0.5f), Mix(mood.body, mood.raised, 0.25f)}},
                         Bodies::Rim(mood.light, 0.5f, 0.3f)};
  });
}

FeruntMachine& AddTower(Node& screen) {
  Node& window = screen.AddChild("Tower", Stretch{.bottom = PanelHeight::Betting, .top = kTopBar});
  // The negative insets push the mask far out at the sides and the top, so it cuts the tower off
  // just at the lower edge, above the panel.
  window.Add<RectMask>(Stretch{.left = -500, .right = -500, .top = -500});
  auto& machine = window.Add<FeruntMachine>();
  machine.scrollView = window.Add<ScrollView>();
  // Roof and foot alone, 270 + 24 = 294 high; PrepareContainer makes it taller by the rows.
  Node& tower = window.AddChild("Content", Place::Bottom({}, {1080, kRoof + kFoot}));
  machine.scrollView->content = tower;

  AddRoof(machine, tower);
  const float side = (1080 - kWall) / 2;
  // Runs 14 up behind the ledge and 100 below the foot, so that no gap shows at either end.
  DressWall(tower.AddChild("Wall", Stretch{.left = side, .bottom = -100, .right = side, .top = kRoof - 14}));
  AddBody(tower, "Ledge", Place::Top({0, -kRoof + 14}, {kWall + 20, 28}), 14, Stone);

  const float inside = side + kGap;
  // Inset by 150 + 12 = 162 on each side, which leaves 1080 - 324 = 756 for the columns. As the
  // insets are fixed, the cells grow with the tower.
  const Stretch rows{.left = inside, .bottom = kFoot, .right = inside, .top = kRoof};
  // Reversed, so that row 0, where the machine begins the climb, lies at the foot.
  machine.grid =
      tower.AddChild("Cells", rows).Add<GridLayout>(Cells{.spacing = {kGap, kGap}, .reversed = true});
  machine.cellTemplate = machine.grid->node().Build("Cell", BuildTowerWindow).Get<Cell>();
  // A pattern for the windows, not one of them.
  machine.cellTemplate->node().SetActive(false);
  // Same foot, roof and gap as the grid, so the amounts stay level with their rows. The insets
  // leave 1080 - 942 - 28 = 110, the kPriceWidth of the machine.
  machine.prices = AddRowPrices(tower, {.left = 942, .bottom = kFoot, .right = 28, .top = kRoof}, kGap);
  machine.climber = AddClimber(tower);

  // What is too high for the screen ends in the dark behind the top bar.
  Node& night = AddBody(window, "Night", Place::Top({0, 320}, {2080, 360}), 0, [](const Mood& mood) {
    return Panel::Layers{{.fill = {{mood.abyss, 0}, {mood.abyss, 0.8f}, {mood.abyss.WithAlpha(0), 1}}}};
  });
  // It lies over the upper windows and must not take their touches.
  night.Get<Panel>()->touchable = false;
  return machine;
}

void BuildFerunt(Node& screen) {
  auto& menu = screen.Add<FeruntMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {760, 820}});
  AddStars(screen);
  menu.machine = AddTower(screen);
  AddLobby(menu);
  AddFreePlay(menu);
  AddPanel(menu);
  AddFeruntTutorials(menu);
}

}  // namespace

Game FeruntGame() {
  return {GameKind::Of<FeruntModel>("ferunt_model", {TarvoApp::Ferunt}),
          Moods::Violet,
          BuildFerunt,
          "Ferunt",
          {"art/boards/climb-head-win"}};
}

}  // namespace gems

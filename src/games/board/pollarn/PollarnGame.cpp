/*
 * Builds the screens of two games from the same parts. A RoadLook holds what differs between them,
 * and BuildGame passes it on to the road and the hens, so the two share one machine, one menu and
 * one model type. The order of the calls matters: the road must exist before its light and the
 * hens can be attached, and what is added to a parent later lies over what came before.
 */
#include <algorithm>

#include "frame/controls/ControlPanel.h"
#include "frame/effects/LostStake.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/board/pollarn/PollarnMainMenu.h"
#include "games/board/pollarn/PollarnTutorials.h"
#include "games/board/pollarn/QuellanLane.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

// In what the two editions differ.
struct RoadLook {
  void (*buildLane)(Node&);
  std::vector<Strip> (*laneGround)(Color, const Mood&);
  void (*addStart)(Node&);  // what lies before the first lane
  void (*buildHen)(Node&, HenLook);
  const char* home;
  Color firstLane, lastLane;
  float darkness[2];  // of every other lane
  bool hasFireflies;
};
// Plain function pointers and numbers, so both looks can be constants. A lambda fits in as well,
// as long as it captures nothing.
constexpr RoadLook kStreet{.buildLane = BuildPollarnLane,
                           .laneGround = PollarnGround,
                           .addStart = [](Node&) {},
                           .buildHen = BuildPollarnHen,
                           .home = "art/paths/coop",
                           .firstLane = Color::Hex(0x3A4A6B),
                           .lastLane = Color::Hex(0x7A4FB0),
                           .darkness = {0.3f, 0.3f},
                           .hasFireflies = true};
constexpr RoadLook kGarden{.buildLane = BuildQuellanLane,
                           .laneGround = QuellanGround,
                           .addStart = AddQuellanStart,
                           .buildHen = BuildQuellanHen,
                           .home = "art/paths/pumpkin",
                           .firstLane = Color::Hex(0x1C6B48),
                           .lastLane = Color::Hex(0x1F6A6A),
                           .darkness = {0.3f, 0.2f},
                           .hasFireflies = false};

// Two rows of squares across the road.
Node& AddFinishLine(Node& road) {
  constexpr float kSquare = 45;
  constexpr int kSquares = 34;  // on the widest screen, too
  Node& line = road.AddChild("Finish", Place::Bottom({}, {}));
  for (int i = 0; i < kSquares; ++i) {
    // Odd squares lie 22.5 above the middle and even ones 22.5 below, which makes the checked
    // pattern. Their centres run from -742.5 to 742.5, so the line is 1530 wide.
    const Vec2 at{kSquare * (static_cast<float>(i - kSquares / 2) + 0.5f), kSquare * (i % 2 ? 0.5f : -0.5f)};
    AddBody(line, "Square", Place::Center(at, {kSquare, kSquare}), 0,
            [](const Mood& mood) { return Panel::Layers{{.fill = mood.ink.WithAlpha(0.5f)}}; });
  }
  return line;
}

// Where she wants to go. It is lit when she is there; all homes have their door and windows in the same places.
std::vector<Ref<CanvasGroup>> AddHome(Node& finishLine, const char* picture) {
  const Place all = Place::Center({}, Sprite::Load(picture).size());
  Node& home = finishLine.AddChild("Home", Place::Center({0, 212}, all.size));
  Node& warmth = home.AddChild("Warmth", all);
  AddWarmth(warmth, Place::Center({0, -60}, {1260, 1050}));
  Picture(home, all, picture);
  Image& windows = Picture(home, all, "art/paths/coop-lit");
  // Two groups, the glow behind the house and the lit windows over it, so that both can be faded
  // while the house itself stays as it is.
  return {warmth.Add<CanvasGroup>(), windows.node().Add<CanvasGroup>()};
}

// The road comes out of the dark.
void AddDusk(Node& screen) {
  constexpr float kShare = 0.34f;  // of what is above the panel
  // The stops are shares of the dusk's own height, hence the division: 0.08 of the space above the
  // panel is about 0.24 of the dusk, and 0.16 about 0.47.
  Node& dusk = AddBody(screen, "Dusk", {}, 0, [](const Mood& mood) {
    return Panel::Layers{{.fill = {{mood.abyss.WithAlpha(0.97f), 0},
                                   {mood.abyss.WithAlpha(0.86f), 0.08f / kShare},
                                   {mood.abyss.WithAlpha(0.25f), 0.16f / kShare},
                                   {mood.abyss.WithAlpha(0), 1}}}};
  });
  dusk.SetAnchors({0, 1 - kShare}, {1, 1});
  // Lifts the lower edge so that the dusk covers 0.34 of the space above the panel, not of the
  // screen. With a screen of 2000 and a panel of 600 it begins at 1320 + 204 = 1524 and is 476
  // high, which is 0.34 * 1400.
  dusk.SetOffsets({0, kShare * PanelHeight::Round}, {});
  // It lies over the road, which must still get the touches.
  dusk.Get<Panel>()->touchable = false;
}

// Over the ground, and under all that stands and moves on it.
StageLight& AddLight(Node& road) {
  Node& place = road.AddChild("Light", Place::Bottom({}, {}));
  auto& light = place.Add<StageLight>();
  light.cool = Dress(place.AddChild("Cool", Place::Center({0, 60}, {1500, 1340})), 0, [](const Mood& mood) {
    return Panel::Layers{{.kind = Panel::Glow, .fill = mood.deep.WithAlpha(0.85f), .additive = true},
                         {.kind = Panel::Glow,
                          .fill = mood.light.WithAlpha(0.34f),
                          .inset = {.left = 130, .bottom = 180, .right = 130, .top = 240},
                          .additive = true}};
  });
  light.cool->touchable = false;
  // It covers the cool one: added to that it would be pink.
  light.warm = Dress(place.AddChild("Warm", Place::Center({0, 40}, {1100, 1000})), 0, [](const Mood& mood) {
    return Panel::Layers{
        {.kind = Panel::Glow, .fill = mood.abyss},
        {.kind = Panel::Glow, .fill = Color::Hex(0x8A3408)},
        {.kind = Panel::Glow, .fill = Warm::Deep, .inset = Stretch::All(240), .additive = true}};
  });
  light.warm->touchable = false;
  // Starts unseen, with only the cool light showing.
  light.warm->color.a = 0;
  return light;
}

PollarnMachine& AddRoad(Node& window, const RoadLook& look) {
  auto& machine = window.Add<PollarnMachine>();
  machine.scroll = window.Add<ScrollView>();
  machine.scroll->elastic = false;
  machine.scrollController = window.Add<ScrollController>();
  Node& road = window.AddChild("Road");
  // Fixed at the bottom and as wide as the window: when the road gets longer, it grows upwards.
  road.SetPivot({0.5f, 0});
  road.SetAnchors({0, 0}, {1, 0});
  machine.scroll->content = road;

  // From here on the order of the children is the order of the layers: ground, light, start,
  // finish, fireflies, lanes. A new part belongs where it should be covered by those after it.
  machine.ground = road.AddChild("Ground", Stretch{}).Add<Panel>();
  machine.laneGround = look.laneGround;
  machine.light = AddLight(road).node();
  look.addStart(road);
  machine.finishLine = AddFinishLine(road);
  machine.homeLights = AddHome(*machine.finishLine, look.home);
  // Without fireflies the machine's reference stays unset, so code that uses it has to allow for
  // that.
  if (look.hasFireflies)
    machine.fireflies = road.AddChild("Fireflies", Place::Bottom({}, {})).Add<Fireflies>();
  Node& lanes = road.AddChild("Lanes", Stretch{});
  machine.laneTemplate = lanes.Build("Lane", look.buildLane).Get<PollarnLane>();
  // The template itself is not to be seen on the road.
  machine.laneTemplate->node().SetActive(false);
  machine.gradientStartColor = look.firstLane;
  machine.gradientEndColor = look.lastLane;
  // Copies two values, so the machine's array needs room for both.
  std::ranges::copy(look.darkness, machine.darkness);
  return machine;
}

void AddPanel(PollarnMainMenu& menu) {
  auto& panel = ControlPanel<PollarnGameControlGroup>(menu);
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/paths/i-road", Localized("POLLARN.ROAD"));
  PlayButton(panel);
  StepButtons(panel, Localized("COLLECT.PLAIN"), Localized("POLLARN.GO"));
  // Both buttons of a running round lead to the menu, which decides what a step or a collect does.
  panel.goButton->onClick.Add(menu, &PollarnMainMenu::OnMoveButtonClick);
  panel.collectButton->onClick.Add(menu, &PollarnMainMenu::OnCollectButtonClick);
}

void BuildGame(Node& screen, const RoadLook& look) {
  auto& menu = screen.Add<PollarnMainMenu>();
  Node& window = screen.AddChild("Window", Stretch{.bottom = PanelHeight::Round});
  menu.machine = AddRoad(window, look);
  // The machine keeps only the node of the light; the menu needs the component on it.
  menu.light = menu.machine->light->Get<StageLight>();
  Node& road = *menu.machine->scroll->content;
  AddDusk(screen);
  menu.machine->roadDisplay = AddRoadDisplay(screen, Place::TopRight({-44, -196}, {52, 700}));
  AddLobby(menu);
  // Added to the road, not to the screen, so the hens scroll with it; being added after the lanes,
  // they stand in front of them.
  menu.characters = AddHenChoice(menu, road.AddChild("Hens", Place::Bottom({}, {})), look.buildHen);
  AddPanel(menu);
  menu.wonGems = AddGemRing(screen);
  menu.lostStake = AddLostStake(screen, Place::Bottom({}, {}));
  // Above the hen, between the lobby's buttons and the next lane's sign.
  menu.lostStake->text->style.align = TextAlign::Right;
  menu.lostStake->text->node().SetPlace({.at = {90, 180}, .size = {420, 170}, .pivot = {1, 0.5f}});
  // Before the round the panel is higher, and so is the road.
  menu.machineRectStater = Moves(window, [](Node& mark) {
    // Only the lower edge moves, by the difference of the two panel heights; the upper one stays
    // where it is.
    mark.SetOffsets(mark.OffsetMin() + Vec2{0, PanelHeight::Betting - PanelHeight::Round}, mark.OffsetMax());
  });
  // Stands last, when the parts of the menu above have been set.
  AddPollarnTutorials(menu);
}

void BuildPollarn(Node& screen) { BuildGame(screen, kStreet); }
void BuildQuellan(Node& screen) { BuildGame(screen, kGarden); }

}  // namespace

// Both games read the same model type under the same name and are told apart by their app. Mood,
// builder, name and picture are their own, so a change to the model concerns the two of them.
Game PollarnGame() {
  return {GameKind::Of<PollarnModel>("pollarn_model_v2", {TarvoApp::Pollarn}),
          Moods::Violet,
          BuildPollarn,
          "Pollarn",
          {"art/paths/hen-snow-happy"}};
}

Game QuellanGame() {
  return {GameKind::Of<PollarnModel>("pollarn_model_v2", {TarvoApp::Quellan}),
          Moods::Felt,
          BuildQuellan,
          "Quellan",
          {"art/paths/hen-mint-happy"}};
}

}  // namespace gems

/*
 * Puts together the game's screen and describes the game for the app. BuildOrmisk adds the parts
 * from back to front: light and stars, the chart, its shade, the lobby, the plate of the highest
 * multiplier, the bug, and the control panel. AddChart creates the machine and hands it most of
 * its nodes; the label and the bug follow later, since they have to lie in front of the lobby. The
 * machine is therefore complete only at the end of BuildOrmisk.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/specialty/ormisk/OrmiskMainMenu.h"
#include "platform/canvas/RectMask.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

// Shared by the panel in a round, the lower edge of the chart and that of the stars, so that they
// meet.
constexpr float kRoundPanelHeight = 524;
constexpr float kWindowWidth = 700, kWindowTop = 340, kLowerWindow = 150;

void AddPanel(OrmiskMainMenu& menu) {
  auto& panel = ControlPanel<OrmiskGameControlGroup>(menu);
  BetRow(panel);
  BoardPicker(panel, "art/flight/i-top", Localized("ORMISK.MAX_MULTIPLIER"));
  Button& play = PlayButton(panel);

  const Place strip = Place::Bottom({0, 408}, {Spots::Width, 88});
  panel.historyController = AddOrmiskHistory(panel.node(), strip);
  panel.hint = Label(panel.node(), strip, Localized("ORMISK.HINT"), Type::Row.Toned(Tone::Dim));
  Node& end = panel.node().AddChild("End", Stretch{});
  panel.end = end.Add<CanvasGroup>();
  panel.takeButton = Primary(end, Spots::Play, {.label = "?", .size = 92});
  panel.takeButton->onClick.Add(menu, &OrmiskMainMenu::OnPayoutButtonClick);
  // Each state lists the nodes that belong to it: stake, risk and play button for betting, history
  // and take button for the round.
  panel.controlStates.Add(ControlGroupState::Betting,
                          {panel.betController->node(), ChoiceRow(panel), play.node()});
  panel.controlStates.Add(ControlGroupState::InGame, {panel.historyController->node(), end});
  // The panel's other size, for the round: the width is left as it is, the height is 524. The
  // chart's window begins 16 above that.
  panel.movers.emplace_back(Moves(panel.node(), {}, [](Node& mark) {
    mark.SetSizeDelta({0, kRoundPanelHeight});
  }));
}

// Without a size, at the middle of the left edge, so the points' coordinates count from there.
UILineRenderer& AddLine(Node& chart, float thickness) {
  auto& line = chart.AddChild("Line", Place::Left({}, {})).Add<UILineRenderer>();
  line.lineThickness = thickness;
  return line;
}

// The line fades towards the side, where the lobby's buttons are.
void AddSideShade(Node& screen) {
  constexpr float kWidth = 340;
  // The gradient runs down the body, so it is built 3000 wide and 340 high and then turned by 90
  // degrees: on the screen it is 340 wide. Its centre at 170 puts it flush with the screen's edge.
  Node& shade = AddBody(screen, "Shade", {.anchor = {0, 0.5f}, .at = {kWidth / 2, 0}, .size = {3000, kWidth}},
                        0, [](const Mood& mood) {
                          return Panel::Layers{{.fill = {{mood.abyss.WithAlpha(0.95f), 0},
                                                         {mood.abyss.WithAlpha(0.7f), 0.4f},
                                                         {mood.abyss.WithAlpha(0), 1}}}};
                        });
  shade.Get<Panel>()->touchable = false;
  shade.SetRotation(90);
}

// Beyond its far shore the hills pass by, slower than the line.
void AddPond(Node& window, OrmiskMachine& machine) {
  // Has no height, so its upper edge is the surface: the hills stand on it and the water hangs
  // below. The machine moves this one node, and the bug reads its edge.
  Node& pond = window.AddChild("Pond", Place::Center({}, {kGroundWidth, 0}));
  machine.pond = pond;
  machine.hills =
      pond.AddChild("Hills", Place::Bottom({}, {kGroundWidth, 170})).Add<Image>("art/skill/hills");
  machine.hills->tile = {1080, 170};
  machine.hills->color = Color::Hex(0x68F0FF);  // as blue as the night
  machine.hills->touchable = false;
  AddBody(pond, "Water", Place::Top({}, {kGroundWidth, 3000}), 0, [](const Mood& mood) {
    return Panel::Layers{
        {.fill = {{Mix(mood.raised, mood.light, 0.3f), 0}, {mood.body, 0.05f}, {mood.abyss, 0.12f}}}};
  });
}

// The line is seen across the whole screen, up to the bar above and down to the panel.
OrmiskMachine& AddChart(Node& screen) {
  // Insets for the masks. One below zero opens the mask beyond the window, here by 180 above and
  // below.
  constexpr float kToTheEdge = (kWindowWidth - kGroundWidth) / 2, kToTheBar = -180;
  Node& window =
      screen.AddChild("ChartViewport", Stretch{.bottom = kRoundPanelHeight + 16, .top = kWindowTop});
  // Across, the window now has a fixed width around the screen's middle. Its height still follows
  // the screen, as sizeDelta().y is kept.
  window.SetAnchors({0.5f, 0}, {0.5f, 1});
  window.SetSizeDelta({kWindowWidth, window.sizeDelta().y});
  window.Add<RectMask>(
      Stretch{.left = kToTheEdge, .bottom = kToTheBar, .right = kToTheEdge, .top = kToTheBar});
  auto& machine = window.Add<OrmiskMachine>();
  machine.chartViewport = window;
  // The pointer runs from this mark to the next one, from the window's left edge to its middle.
  // Then it stands, and the chart moves.
  machine.pointerStartReference = window.AddChild("Start", Place::Left({}, {}));
  machine.pointerEndReference = window.AddChild("End", Place::Center({}, {}));

  AddPond(window, machine);
  Node& grid = window.AddChild("Grid", Stretch{.left = kToTheEdge, .right = -190});
  // A strip without height in the window's middle, where chart y 0 is too: a label's y is simply
  // its percentage times the scale.
  grid.SetAnchors({0, 0.5f}, {1, 0.5f});
  machine.indicatorsParent = grid;
  // A line every 100 %, however high the window is.
  machine.minIndicatorHeight = 210;
  // The machine takes the larger distance, a sixth of the height or 210, so this number counts
  // only in a window higher than 1260.
  machine.maxVisibleIndicators = 6;
  machine.indicatorTemplate =
      grid.Build("Level", BuildChartIndicator, Ref<Node>(window)).Get<ChartIndicator>();
  // Only the pool's objects are to be seen, not their template.
  machine.indicatorTemplate->node().SetActive(false);

  Node& uncovered = window.AddChild("Uncovered", Stretch{});
  // The right side has no inset, for that edge is the curtain: the machine pulls it along with the
  // pointer and so hides the rest of the line.
  uncovered.Add<RectMask>(Stretch{.left = kToTheEdge, .bottom = kToTheBar, .top = kToTheBar});
  machine.uncovered = uncovered;
  Node& chart = uncovered.AddChild("Chart", Place::Left({}, {}));
  machine.chartContainer = chart;
  // Behind the line proper, and wider: 30 against 13 leaves a rim of 8.5 on either side.
  machine.lineEdge = AddLine(chart, 30);
  machine.lineRenderer = AddLine(chart, 13);
  machine.lineEdge->fillArea = true;
  const Mood& mood = MoodOf(screen);
  machine.positive = {.edge = Color::Hex(0xB4430C, 0.6f),
                      .line = Color::Hex(0xFFB84E),
                      .fill = Color::Hex(0xB4430C, 0.6f),
                      .fillBottom = Color::Hex(0xB4430C, 0.05f)};
  machine.negative = {.edge = mood.deep.WithAlpha(0.7f),
                      .line = mood.light,
                      .fill = mood.raised.WithAlpha(0.6f),
                      .fillBottom = mood.raised.WithAlpha(0.05f)};
  return machine;
}

Text& AddMaxMultiplier(Node& screen) {
  Node& plate =
      AddBody(screen, "MaxMultiplier", Place::TopRight({-Spots::Margin, -186}, {270, 76}), 38, Bodies::Card);
  // Empty until the machine's Setup writes the text.
  return Label(plate, Place::Center({}, {240, 70}), "", Type::Row.Sized(46));
}

// The order is also the order of drawing. The machine must be there before its label, the bug,
// which needs its pond, and the panel, which needs its window.
void BuildOrmisk(Node& screen) {
  auto& menu = screen.Add<OrmiskMainMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {860, 860}, .strength = 0.14f});
  menu.inGameMusic = Audio::Get().Clip("MusicFastLoop");
  auto& stars =
      screen.AddChild("Stars", Stretch{.bottom = kRoundPanelHeight}).Add<Image>("art/flight/sky-stars");
  stars.tile = {720, 960};
  stars.touchable = false;
  menu.machine = AddChart(screen);
  AddSideShade(screen);
  AddLobby(menu);
  KeepInRound(menu);
  menu.machine->maxMultiplierLabel = AddMaxMultiplier(screen);
  // The bug flies in front of the lobby's buttons, and its plate keeps clear of them.
  menu.machine->pointer = AddGlowBug(
      screen.AddChild("Sky", Stretch{.left = 150, .right = Spots::Margin, .top = 156}), menu.machine->pond);
  AddPanel(menu);
  // The window's other shape: 150 less at the bottom and at the top, so it loses 300 in height and
  // keeps its centre.
  menu.ControlGroup().machineRectStater = Moves(*menu.machine->chartViewport, [](Node& mark) {
    mark.SetOffsets(mark.OffsetMin() + Vec2{0, kLowerWindow}, mark.OffsetMax() - Vec2{0, kLowerWindow});
  });
}

}  // namespace

// BuildOrmisk is handed over here, not called.
Game OrmiskGame() {
  return {GameKind::Of<OrmiskModel>("ormisk_model", {TarvoApp::Ormisk}),
          Moods::Night,
          BuildOrmisk,
          "Ormisk",
          {"art/skill/bug-head-up"}};
}

}  // namespace gems

/*
 * Puts together the Skarro screen and describes the game to the rest of the program. BuildSkarro
 * lays out the backdrop, the play area, the lobby and the betting panel, while AddScene and
 * AddProgress create the parts that SkarroMachine moves and hand it references to them. The
 * numbers set here replace the machine's defaults, so the course of a climb is tuned in this
 * place.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/drop/climb/ClimbScreen.h"
#include "games/drop/skarro/SkarroMainMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

// The area begins this far below the top of the screen. The stars reach up by the same amount, so
// the sky also covers the part above it.
constexpr float kAreaTop = 480;

Node& AddCloud(Node& scene, std::string_view picture, Vec2 at, Vec2 size, float strength) {
  Image& cloud = Picture(scene, Place::Bottom(at, size), picture);
  cloud.touchable = false;
  Dress(cloud.node(), [&cloud, strength](const Mood& mood) {
    cloud.color = Mix(mood.light, mood.deep, 0.15f).WithAlpha(strength);
  });
  return cloud.node();
}

// The fair at night, with the balloon on its podium.
void AddScene(SkarroMainMenu& menu, Node& area) {
  auto& stars = area.AddChild("Stars", Stretch{.top = -kAreaTop}).Add<Image>("art/flight/sky-stars");
  stars.tile = {720, 960};
  stars.touchable = false;
  AddClimbGround(area, "art/flight/ground-fair", 240, 180, true);

  Node& scene = area.AddChild("Scene", Place::Bottom({}, {860, 760}));
  scene.Add<FitsRoom>().largest = 1.25f;
  SkarroMachine& machine = scene.Add<SkarroMachine>();
  menu.machine = machine;
  // The order counts: the machine lets clouds with an even index drift right at first and the
  // others left.
  machine.clouds = {AddCloud(scene, "art/flight/air-cloud-1", {-275, 234}, {230, 126}, 0.8f),
                    AddCloud(scene, "art/flight/air-cloud-2", {325, 460}, {150, 90}, 0.7f)};
  machine.baseRect = Picture(scene, Place::Bottom({0, 0}, {433, 120}), "art/flight/podium").node();
  // The knot sits at 120, the height of the podium, so the balloon starts on top of it.
  machine.balloon = AddSkarroBalloon(scene, {.anchor = {0.5f, 0}, .at = {0, 120}, .size = {}});
  machine.balloonRoot = machine.balloon->node();
  // Together with the 115 below, the longest climb ends 150 up. The 115 come within the first two
  // seconds, the 35 spread over the whole climb.
  machine.riseDistance = 35;
  machine.balloonDownwardOffset = 115;  // up at once: the rider needs room
  machine.balloonTargetScale = 0.86f;
  // At this pace the balloon is 0.4 full after 4 seconds, when its face first changes, provided
  // the climb can last longer than 6 seconds.
  machine.fastInflateThreshold = 0.6f;
  machine.fastInflateDuration = 6s;
}

// At the right edge: how much of the longest climb is over.
void AddProgress(SkarroMachine& machine, Node& area) {
  Node& bar = AddBody(area, "Progress", Place::Right({}, {}), 14, Bodies::Well);
  // Both anchors are on the right edge, so the bar grows with the area: 28 wide, from 40 above the
  // bottom to 80 below the top.
  bar.SetAnchors({1, 0}, {1, 1});
  bar.SetOffsets({-76, 40}, {-48, -80});
  machine.progressBar = bar;
  Node& fill = bar.AddChild("Fill", Place::Bottom({0, 6}, {16, 0}));
  Dress(fill, 8, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Mix(mood.light, Color::White(), 0.2f), Mix(mood.light, mood.deep, 0.6f)}}};
  });
  machine.progressFill = fill;
  machine.progressIndicator = Picture(bar, Place::Bottom({}, {52, 64}), "art/flight/balloon").node();
  machine.boardMultiplierText =
      Label(area, Place::TopRight({-40, -24}, {240, 50}), "", Type::Row.Sized(44).Right());
}

void BuildSkarro(Node& screen) {
  auto& menu = screen.Add<SkarroMainMenu>();
  menu.lossShown = 0.85s;
  menu.light = Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {780, 800}, .strength = 0.2f});
  Node& area = screen.AddChild("Area", Stretch{.bottom = PanelHeight::Betting, .top = kAreaTop});
  // Has to come first, as it creates the machine that menu.machine refers to below.
  AddScene(menu, area);
  AddLobby(menu, BestScorePanel::BestScoreType::Multiplier);
  SkarroMachine& machine = *menu.machine;
  AddProgress(machine, area);
  // The number is built with these phases, and the machine listens to them from OnCreate on, so
  // they are set before either needs them.
  machine.phases = screen.Add<PhaseController>();
  machine.multiplier = AddClimbNumber(screen, *machine.phases);
  AddEarning(menu);
  AddClimbPanel(menu, Localized("SKARRO.COLLECT"), Localized("SKARRO.BURST"));
}

}  // namespace

Game SkarroGame() {
  return {GameKind::Of<FlightModel>("flight_model_v3", {TarvoApp::Skarro}),
          Moods::Plum,
          BuildSkarro,
          "Skarro",
          {"art/flight/balloon", "art/flight/balloon-light", "art/flight/balloon-face-calm"}};
}

}  // namespace gems

/*
 * Builds the screen of Glendor and wires its parts together. BuildGlendor makes the room with
 * AddTower, then lobby and panel in front of it. AddTower fills a GlendorView with layers and
 * gives a GlendorMachine the nodes it plays with, among them the templates for floors and clouds.
 * Clicks on the panel go to the menu, which holds the machine. The order of the calls matters, for
 * later nodes lie in front and some steps use what earlier ones made.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/effects/LostStake.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/board/glendor/GlendorMainMenu.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

// Of the place where the next floor lands, in what the panel of a round leaves.
constexpr Vec2 kLanding{0.5f, 0.407f};

// Every layer has its origin at the landing place, so places within it count from the middle of
// the first floor. The factor grows towards the front: sky 0.1, town 0.4, clouds 0.7, tower 1.
Node& AddLayer(GlendorView& view, std::string name, float parallaxFactor) {
  Node& root = view.node().AddChild(std::move(name), {.anchor = kLanding, .size = {1080, 10}});
  view.layers.push_back({root, parallaxFactor});
  return root;
}

void AddSky(GlendorView& view) {
  const Mood& mood = MoodOf(view.node());
  Node& sky = AddLayer(view, "Sky", 0.1f);
  constexpr Vec2 kStars[] = {{-360, 630}, {-280, 760}, {340, 660},  {420, 490},  {-330, 340},
                             {-210, 490}, {220, 720},  {480, 260},  {-450, 160}, {-120, 660},
                             {100, 320},  {-60, 980},  {250, 1040}, {-400, 1100}};
  for (const Vec2 at : kStars) {
    AddBody(sky, "Star", Place::Center(at, {7, 7}), Panel::kPill,
            [](const Mood& night) { return Panel::Layers{{.fill = night.ink.WithAlpha(0.8f)}}; });
  }
  Picture(sky, Place::Center({0, 250}, {480, 480}), "art/paths/moon").color.a = 0.9f;

  Node& town = AddLayer(view, "Town", 0.4f);
  const auto addSkyline = [&](float x, float scale, bool isMirrored, Color color) {
    const Vec2 size{1600, 300 * scale};
    // One is seen on phones and tablets, all in the widest window.
    for (int block = -2; block <= 2; ++block) {
      const Vec2 at{x + (size.x - 4) * static_cast<float>(block), -210};  // without gaps
      Image& houses = Picture(town, {.at = at, .size = size, .pivot = {0.5f, 0}}, "art/paths/skyline");
      houses.preserveAspect = false;
      // The nearer row is mirrored and shifted by 60, so that the two don't show the same outline
      // one behind the other.
      houses.flipX = isMirrored;
      houses.color = color;
    }
  };
  addSkyline(0, 1.25f, false, Mix(mood.deep, mood.light, 0.16f).WithAlpha(0.9f));
  addSkyline(60, 1.1f, true, Mix(mood.deep, mood.abyss, 0.25f));

  view.cloudContainer = AddLayer(view, "Clouds", 0.7f);
  const auto buildCloud = [](Node& node) {
    auto& cloud = node.Add<Image>();
    cloud.color = Mix(MoodOf(node).light, Color::White(), 0.45f);
    cloud.touchable = false;
  };
  view.cloudTemplate = view.cloudContainer->Build("Cloud", buildCloud).Get<Image>();
  // Serves only to be copied, and lends its colour to the clouds below.
  view.cloudTemplate->node().SetActive(false);
  constexpr struct {
    Vec2 at;
    float size, alpha;
  } kClouds[] = {{{-340, -110}, 1, 0.3f},
                 {{430, -290}, 1.1f, 0.34f},
                 {{380, 150}, 0.75f, 0.26f},
                 {{-310, 210}, 0.7f, 0.2f}};
  for (const auto& [at, size, alpha] : kClouds) {
    Image& cloud =
        Picture(*view.cloudContainer, Place::Center(at, Vec2{320, 130} * size), "art/paths/cloud-1");
    // The template's tint with an alpha of its own, so that these clouds match the copies made
    // from it.
    cloud.color = view.cloudTemplate->color.WithAlpha(alpha);
  }
}

GlendorMachine& AddTower(Node& room) {
  Node& scene = room.AddChild("Scene", Stretch{});
  auto& view = scene.Add<GlendorView>();
  // Needs the view on the scene, as it adds to its layers. Called first, it puts the sky behind
  // all else.
  AddSky(view);

  auto& machine = scene.Add<GlendorMachine>();
  machine.view = view;
  // Multipliers, crane and praise are children of the scene and not layers, so they aren't in
  // view.layers.
  machine.multiplierScroll = AddGlendorMultipliers(
      scene, {.anchor = {1, kLanding.y}, .at = {-44, -180}, .size = {340, 130}, .pivot = {1, 0.5f}});
  // The machine puts floors into this node and the view knows it as a layer; both must have the
  // same one.
  machine.towerContainer = view.tower = AddLayer(view, "Tower", 1);
  // On tall screens, and from afar, it is seen how the ground goes on.
  AddBody(
      *machine.towerContainer, "Ground", {.at = {0, -200}, .size = {30000, 4000}, .pivot = {0.5f, 1}}, 0,
      [](const Mood& night) {
        return Panel::Layers{
            {.fill = {{Mix(night.deep, night.light, 0.12f), 0}, {night.deep, 0.01f}, {night.abyss, 0.14f}}}};
      });
  // Its top at -86 reaches 4 over the lower edge of the first floor, at -90, and its end at -236
  // goes below the top of the ground, at -200. So no gap is seen.
  Picture(*machine.towerContainer, {.at = {0, -86}, .size = {460, 150}, .pivot = {0.5f, 1}},
          "art/paths/tower-foot");
  machine.floorTemplate = machine.towerContainer->Build("Floor", BuildGlendorFloor).Get<GlendorFloor>();
  // The template stays hidden; GlendorMachine::Setup makes its pool from it.
  machine.floorTemplate->node().SetActive(false);
  machine.craneController = AddGlendorCrane(scene);
  // In front of the next floor, which may already fall.
  Node& praise = scene.AddChild("Praise", {.anchor = kLanding, .at = {0, 60}, .size = {800, 180}});
  machine.perfectTextAnim = praise.Add<PerfectTextAnim>();
  machine.perfectTextAnim->text =
      Label(praise, Place::Center({}, {800, 170}), "", Type::Win.Sized(130).Outlined(7));

  // In the room and not in the scene, and added after it, so it lies in front of tower and crane.
  Node& progress =
      AddBody(room, "Progress", Place::TopRight({-Spots::Margin, -132}, {168, 76}), 38, Bodies::Well);
  machine.progressText = Label(progress, Place::Center({}, {140, 66}), "", Type::Value);
  machine.dropSoundSuccess = Audio::Get().Clip("BlockLand");
  machine.dropSoundFailed = Audio::Get().Clip("BlockMiss");
  return machine;
}

void AddPanel(GlendorMainMenu& menu) {
  auto& panel = ControlPanel<PollarnGameControlGroup>(menu);
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/boards/i-tower", Localized("GLENDOR.FLOORS"));
  PlayButton(panel);
  StepButtons(panel, Localized("COLLECT.PLAIN"), Localized("GLENDOR.GO"));
  // The menu gets the clicks and not the machine.
  panel.goButton->onClick.Add(menu, &GlendorMainMenu::OnDropButtonClick);
  panel.collectButton->onClick.Add(menu, &GlendorMainMenu::OnCollectButtonClick);
}

void BuildGlendor(Node& screen) {
  auto& menu = screen.Add<GlendorMainMenu>();
  StageLight& light = Backdrop(screen, {.at = {0.5f, 0.62f}, .radius = {820, 860}, .strength = 0.34f});
  // Leaves out the panel below and 150 at the top. kLanding is a share of what remains.
  menu.machine = AddTower(screen.AddChild("Room", Stretch{.bottom = PanelHeight::Round, .top = 150}));
  // Menu and machine share one light: the machine lets it flare at a praise.
  menu.machine->light = menu.light = light;
  // At the same place as the praise and under the same parent, which is why the machine hides the
  // praise when a floor is lost. AddTower has to come before, since it makes that text.
  menu.lostStake =
      AddLostStake(*menu.machine->perfectTextAnim->node().parent(), {.anchor = kLanding, .at = {0, 60}});
  AddLobby(menu);
  AddPanel(menu);
}

}  // namespace

// BuildGlendor is handed over as a function: no node is made here.
Game GlendorGame() {
  return {GameKind::Of<GlendorModel>("glendor_model", {TarvoApp::Glendor}),
          Moods::Night,
          BuildGlendor,
          "Glendor",
          {"art/paths/floor-4", "art/paths/floor-4-lit"}};
}

}  // namespace gems

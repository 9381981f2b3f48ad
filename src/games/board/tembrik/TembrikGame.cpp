/*
 * Builds the screen of the game: the night scene with its owl, target and arrows, then the lobby,
 * the bet controls and the spawner of amounts. The parts are tied to the menu and the machine by
 * references set here, which those use later without a search. The order of creation matters, as
 * later children are drawn over earlier ones.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/board/tembrik/TembrikMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

constexpr Vec2 kScene{860, 1090};
constexpr float kTargetScale = 0.9f;

void AddFireflies(Node& room) {
  constexpr struct {
    Vec2 at;
    float size;
  } kFlies[] = {{{-350, -420}, 38}, {{400, -310}, 43},  {{-290, -60}, 29},
                {{365, -30}, 29},   {{-460, -480}, 29}, {{340, 370}, 29}};
  // Each fly takes 0.37 s longer than the one before, from 2.1 to 3.95 s, and fades in 0.7 of its
  // own time, so that they drift out of step.
  Seconds time = 2.1s;
  for (const auto& [at, size] : kFlies) {
    Panel& fly = Glow(room, Place::Center(at, {size * 2.4f, size * 2.4f}), MoodOf(room).light);
    Glow(fly.node(), Place::Center({}, {size * 0.6f, size * 0.6f}), Color::White());
    Tween::Move(fly.node(), at + Vec2{26, 34}, time, Ease::InOutSine).Loops(kEndless, Loop::BackAndForth);
    Tween::Fade(Ref<Graphic>(fly), 0.25f, time * 0.7f, Ease::InOutSine).Loops(kEndless, Loop::BackAndForth);
    time += 0.37s;
  }
}

// A clearing at night, with the target in its middle.
void AddScene(TembrikMenu& menu, Node& room) {
  menu.words = room.Add<RoomForWords>();
  Node& scene = room.AddChild("Scene", Place::Bottom({}, kScene));
  scene.Add<FitsRoom>().largest = 1.12f;
  for (const float side : {-1.0f, 1.0f}) {
    Picture(scene, Place::Bottom({476 * side, 110}, {330, 453}), "art/skill/pines").flipX = side > 0;
  }
  for (const float side : {-1.0f, 1.0f}) {  // on tablets and in wide windows it is seen how it goes on
    AddBody(scene, "Meadow", Place::Bottom({(kGroundWidth / 2 + 610) * side, -100}, {kGroundWidth, 266}), 0,
            [](const Mood&) { return Panel::Layers{{.fill = Color::Hex(0x3C531C)}}; });
  }
  Picture(scene, Place::Bottom({0, -100}, {1240, 482}), "art/skill/clearing");
  AddFireflies(scene);
  // Comes before the target, which thus covers whatever of the owl reaches behind its rim.
  menu.owl = AddTembrikOwl(scene, Place::Top({0, -14}, {184, 202}));
  menu.owl->node().SetScale(0.92f);

  auto& machine = scene.Add<ArrowMachine>();
  menu.machine = machine;
  // The 450 is half the height of 900: it turns a centre 626 below the top, the height of the
  // arrow container, into a top edge.
  machine.target = AddTembrikTarget(scene, Place::Top({0, -626 + 450}, {900, 900}));
  machine.target->node().SetScale(kTargetScale);
  machine.arrowContainer = scene.AddChild("Arrows", Place::Top({0, -626}, {10, 10}));
  machine.arrowTemplate = machine.arrowContainer->Build("Arrow", BuildTembrikArrow).Get<TembrikArrow>();
  // The template is there for the machine's pool to copy, so it isn't shown itself.
  machine.arrowTemplate->node().SetActive(false);
  machine.impact = AddArrowImpact(scene);
  for (const char* name : {"ArrowHit1", "ArrowHit2", "ArrowHit3"})
    machine.hitSounds.push_back(Audio::Get().Clip(name));
}

void BuildTembrik(Node& screen) {
  auto& menu = screen.Add<TembrikMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {800, 780}, .strength = 0.22f});
  AddScene(menu, screen.AddChild("Room", Stretch{.left = 44, .bottom = PanelHeight::Betting, .top = 150}));
  AddLobby(menu);

  auto& panel = ControlPanel(menu);
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/i-target", Localized("TEMBRIK.PRIZES"));
  PlayButton(panel);

  // Made last, so that amounts rise above both the scene and the controls.
  menu.amountCreator = AddSlotVFXSpawner(screen);
}

}  // namespace

Game TembrikGame() {
  return {GameKind::Of<TembrikModel>("game_machine_model", {TarvoApp::Tembrik}),
          Moods::Forest,
          BuildTembrik,
          "Tembrik",
          {"art/skill/owl-glad"}};
}

}  // namespace gems

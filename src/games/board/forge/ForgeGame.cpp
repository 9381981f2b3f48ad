/*
 * Builds the forge's screen and describes the game for the app. BuildForge adds the menu, then the
 * smithy with its machine and the multipliers, then the lobby and the panel, whose buttons call
 * back into the menu. Room and multipliers are laid out for the panel's height during a round; the
 * movers hold their places for the time before it, when the panel is higher.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/board/forge/ForgeMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

constexpr float kRowHeight = 168;  // of the multipliers, above the panel
constexpr Vec2 kScene{1080, 1110};
constexpr Vec2 kRaised{0, PanelHeight::Betting - PanelHeight::Round};  // before the round

// Points count from the scene's upper left corner, pivots from that of the picture.
Place Standing(Vec2 at, std::string_view picture, Vec2 pivot, float scale) {
  // A pivot of {80, 234} in a picture of 200 by 300 would become {0.4, 0.22}, as y counts upwards
  // in the result; {0, 0} becomes {0, 1}, the upper left corner. The scale changes the size but
  // not this ratio.
  const Vec2 size = Sprite::Load(picture).size();
  return {.anchor = {0, 1},
          .at = {at.x, -at.y},
          .size = size * scale,
          .pivot = {pivot.x / size.x, 1 - pivot.y / size.y}};
}

void AddFire(Node& scene) {
  constexpr struct {
    float x, scale, degrees;
  } kFlames[] = {{622, 1.15f, 6}, {824, 1.15f, -7}, {722, 1.75f, 0}};
  // Each flame swings 4 degrees to either side of its own tilt, so 6 gives 2 to 10. One swing
  // takes 0.7 s and one stretch 0.55 s, so the joint movement repeats only after 15.4 s.
  for (const auto& [x, scale, degrees] : kFlames) {
    Node& flame =
        Picture(scene, Standing({x, 730}, "art/paths/flame", {80, 234}, scale), "art/paths/flame").node();
    Tween::Rotate(flame, degrees + 4, 0.7s, Ease::InOutSine)
        .From(degrees - 4)
        .Loops(kEndless, Loop::BackAndForth);
    Tween::Scale(flame, {1, 1.06f}, 0.55s, Ease::InOutSine)
        .From({1, 0.94f})
        .Loops(kEndless, Loop::BackAndForth);
  }
  // The flames stand at y 730, below the coals' upper edge at 670; added after them, the coals
  // cover their feet.
  Picture(scene, Standing({512, 670}, "art/paths/coals", {0, 0}, 420.0f / 340), "art/paths/coals");
}

// The hearth behind, the anvil and the smith in front of it.
ForgeMachine& AddSmithy(Node& room) {
  const Mood& mood = MoodOf(room);
  Node& scene = room.AddChild("Scene", Place::Center({}, kScene));
  scene.Add<FitsRoom>();
  auto& machine = scene.Add<ForgeMachine>();

  Glow(scene, Place::TopLeft({0, 40}, {1480, 1300}), mood.deep);
  Picture(scene, Standing({376, 80}, "art/paths/hearth", {0, 0}, 690.0f / 560), "art/paths/hearth");
  AddFire(scene);
  // Begins 790 below the scene's top and reaches down to 2710, far past the scene's height of
  // 1110, so the ground goes on beneath it.
  AddBody(scene, "Floor", Place::Top({0, -790}, {kGroundWidth, 1920}), 0, [](const Mood& garnet) {
    return Panel::Layers{{.fill = {{Mix(garnet.deep, garnet.abyss, 0.35f), 0},
                                   {Mix(garnet.body, garnet.abyss, 0.4f), 0.2f},
                                   {garnet.abyss, 1}}}};
  });
  Glow(scene, Place::TopLeft({200, -990}, {1000, 420}), Warm::Ember.WithAlpha(0.35f));

  Picture(scene, Standing({752, 1080}, "art/paths/anvil", {250, 288}, 1.02f), "art/paths/anvil");
  machine.sword = AddForgeSword(scene, Standing({758, 792}, "art/paths/sword-1-0", {330, 120}, 0.92f));
  // Converted to an offset from the scene's centre with y upwards: {338, 1076} becomes {338 - 540,
  // 555 - 1076}, that is {-202, -521}.
  machine.smith = AddSmith(scene, Vec2{338, 1076} * Vec2{1, -1} + kScene * Vec2{-0.5f, 0.5f}, 1.37f);

  machine.fireLoopSound = Audio::Get().Clip("FireLoop");
  machine.hitSound = Audio::Get().Clip("AnvilHit");
  machine.successSound = Audio::Get().Clip("BladeDone");
  machine.failSound = Audio::Get().Clip("BladeBreak");
  return machine;
}

void AddPanel(ForgeMenu& menu) {
  auto& panel = ControlPanel<PollarnGameControlGroup>(menu);
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/paths/i-hammer", Localized("FORGE.BLOWS"));
  PlayButton(panel);
  StepButtons(panel, Localized("FORGE.SELL"), Localized("FORGE.FORGE"));
  panel.goButton->onClick.Add(menu, &ForgeMenu::OnForgeButtonClick);
  panel.collectButton->onClick.Add(menu, &ForgeMenu::OnSellButtonClick);
}

void BuildForge(Node& screen) {
  auto& menu = screen.Add<ForgeMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.58f}, .radius = {820, 760}});
  // Behind the hearth.
  for (const auto& shine : {menu.light->cool, menu.light->warm}) shine->node().SetAnchoredX(172.8f);
  // Beside the lobby's buttons. Before the round the panel is higher, and the smithy smaller.
  Node& room =
      screen.AddChild("Room", Stretch{.left = 120, .bottom = PanelHeight::Round + kRowHeight, .top = 150});
  menu.machine = AddSmithy(room);
  // The machine must exist by now, and its Setup needs this display.
  menu.machine->multiplierDisplay = AddForgeMultipliers(screen, PanelHeight::Round + 52);
  AddLobby(menu);
  AddPanel(menu);

  PollarnGameControlGroup& panel = menu.ControlGroup();
  // Only the lower edge moves, so the room gets shorter; the multipliers move as a whole and keep
  // their distance from the panel.
  panel.movers.emplace_back(
      Moves(room, [](Node& mark) { mark.SetOffsets(mark.OffsetMin() + kRaised, mark.OffsetMax()); }));
  panel.movers.emplace_back(Moves(menu.machine->multiplierDisplay->node(), [](Node& mark) {
    mark.SetAnchoredPosition(mark.anchoredPosition() + kRaised);
  }));
}

}  // namespace

Game ForgeGame() {
  return {GameKind::Of<ForgeModel>("game_machine_model", {TarvoApp::Forge}),
          Moods::Garnet,
          BuildForge,
          "Forge",
          {"art/paths/anvil"}};
}

}  // namespace gems

/*
 * Assembles the Limbo screen and describes the game to the lobby. BuildLimbo creates the menu
 * first, then builds the lobby, the counter, the stage and the control panel, and stores
 * references to them in the menu and its machine. The menu plays its rounds through these
 * references, so what is built here has to be connected here as well. LimboGame returns the
 * builder together with the model and the mood.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/effects/LostStake.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/drop/limbo/LimboMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

constexpr float kPanelHeight = 816;

LimboTargetSelectionController& TargetRow(LimboGameControlGroup& panel, const Place& place) {
  const auto stepper = Stepper(panel.node(), place, Localized("LIMBO.TARGET"));
  // The stepper hands out only its value and buttons; the row is reached through the value's
  // parent, and the controllers sit on it.
  Node& row = *stepper.value.node().parent();
  auto& target = row.Add<LimboTargetSelectionController>();
  target.pagingController = row.Add<PagingController>();
  target.targetText = stepper.value;
  target.minusButton = stepper.less;
  target.plusButton = stepper.more;
  // The buttons only turn pages; the target controller is given the paging controller, not the
  // clicks.
  stepper.less.onClick.Add(*target.pagingController, &PagingController::Previous);
  stepper.more.onClick.Add(*target.pagingController, &PagingController::Next);
  // The target must not change while a round runs, so the row gets a group that the panel can
  // block.
  panel.blockWhilePlaying.emplace_back(row.Add<CanvasGroup>());
  return target;
}

void AddPanel(LimboMenu& menu) {
  auto& panel = ControlPanel<LimboGameControlGroup>(menu, kPanelHeight);
  BetRow(panel, Place::Bottom({0, 664}, {Spots::Width, 124}));
  panel.targetSelectionController = TargetRow(panel, Spots::FirstRow);
  RiskPicker(panel);
  BoardPicker(panel, "art/i-target", Localized("LIMBO.BOARD"));
  Button& play = PlayButton(panel);
  // The play button is blocked in the same way as the target row.
  panel.blockWhilePlaying.emplace_back(play.node().Add<CanvasGroup>());
}

// Large numbers end at the columns on both sides, however large the stage is.
class BetweenColumns : public Component {
 public:
  // Divides by the parent's scale, so the width stays 780 in the units outside it: at a scale of
  // 1.35 the node is about 578 wide. It runs late so as to use the scale that this frame's updates
  // have left.
  void OnLateUpdate() override { node().SetSize({780 / node().parent()->scale().x, node().Height()}); }
};

LimboMultiplierController& AddCounter(Node& parent, const Place& place) {
  // Added before the label, so that it lies behind the number.
  Glow(parent, Place{place.anchor, place.at, {840, 500}, place.pivot}, Warm::Deep.WithAlpha(0.3f));
  Text& text = Label(parent, place, "", Type::Counter.Sized(250));
  text.node().Add<BetweenColumns>();
  auto& counter = text.node().Add<LimboMultiplierController>();
  counter.multiplierText = text;
  return counter;
}

void BuildLimbo(Node& screen) {
  auto& menu = screen.Add<LimboMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {820, 820}, .strength = 0.16f});
  AddLobby(menu, BestScorePanel::BestScoreType::Multiplier);

  // In the middle of what the panel leaves, and larger on long phones.
  Node& round = screen.AddChild("Round", Stretch{.bottom = kPanelHeight, .top = 190});
  Node& middle = round.AddChild("Middle", Place::Center({}, {800, 914}));
  // Scales the 800 by 914 block to the room that is left, up to 1.35 times.
  middle.Add<FitsRoom>().largest = 1.35f;
  menu.multiplierController = AddCounter(middle, Place::Top({0, -60}, {760, 260}));
  const LimboStage stage = AddLimboStage(middle, Place::Bottom({0, 14}, {600, 640}));
  // Scaled through the ball's parent, so that whatever shares that node shrinks with it.
  stage.ball.parent()->SetScale(0.9f);
  menu.ring = stage.ring;
  menu.sparks = stage.sparks;

  menu.machine = middle.Add<LimboMachine>();
  // The machine's OnCreate notes where ball, spring and environment rest, so the three must be set
  // before it runs.
  menu.machine->ball = stage.ball;
  menu.machine->spring = stage.spring;
  menu.machine->environment = stage.environment;
  menu.machine->minFlightHeight = 60;  // it stays in the tube
  menu.lastWins = AddLastWins(screen);
  menu.prize = screen.AddChild("Prize", Place::Bottom({-140, 776}, {}));

  menu.lostStake = AddLostStake(middle, Place::Top({0, -430}, {}));

  AddPanel(menu);
}

}  // namespace

Game LimboGame() {
  return {GameKind::Of<LimboModel>("limbo_model", {TarvoApp::Limbo}),
          Moods::Plum,
          BuildLimbo,
          "Limbo",
          {"art/ball"}};
}

}  // namespace gems

/*
 * Builds the screen of the drop game in two looks, chips and eggs. BuildWith puts up the menu
 * first, then the stage with its board, then the controls and features that need one or both of
 * them. Last comes a component on the screen that places the stage, the lobby column, the bonus
 * bar and the boost column anew when the screen or the board changes shape.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/drop/plinko/BonusItemController.h"
#include "games/drop/plinko/BoostOffers.h"
#include "games/drop/plinko/EffectZones.h"
#include "games/drop/plinko/FreeBallsMenu.h"
#include "games/drop/plinko/JackpotController.h"
#include "games/drop/plinko/MultiplyGateController.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "games/drop/plinko/PlinkoTutorials.h"
#include "games/drop/plinko/ShieldController.h"
#include "games/drop/plinko/WinHistory.h"
#include "platform/canvas/Layout.h"
#include "platform/objects/Templates.h"
#include "platform/tween/Tween.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/widgets/ShakeController.h"

namespace gems {
namespace {

constexpr float kAboveBoard = 262, kBelowBoard = 684;

void AddPanel(PlinkoMainMenu& menu) {
  auto& panel = ControlPanel(menu);
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/i-rows", Localized("PLINKO.ROWS"));
  PlayButton(panel);
  panel.selectionController->relationship = SelectionRelationship::BoardDependentRisk;
}

// A square board is as wide at the top as below. It stands between the columns of buttons; on long phones, where that
// makes it larger, these lie down in rows above it.
class SquareBoardRoom : public Component {
 public:
  Ref<PlinkoMachine> machine;
  Ref<Node> stage;

  void LayDown(Node& part, const Place& above) {
    // The place that the part has at this moment is kept as the one to go back to, so call this
    // only once it stands where it belongs beside the board.
    _parts.push_back({part, {part.anchorMin(), part.anchoredPosition(), part.Size(), part.pivot()}, above});
  }
  void LayDownColumn(Node& column, Vec2 at, float spacing) {
    LayDown(column, Place::TopLeft(at, {900, 108}));
    // This joins the column's own layout on the same node. OnRectChanged enables one and disables
    // the other, as both would arrange the same children.
    column.Add<RowLayout>(Flow{.spacing = spacing, .align = {0, 1}, .widths = Sizes::Fit});
  }

  // The board tells when it takes another shape.
  void OnCreate() override { machine->onBoardCleared.Add(*this, &SquareBoardRoom::OnRectChanged); }

  void OnRectChanged() override {
    constexpr float kLong = 2080;
    const bool isSquare = machine->Shape() == BoardShape::Square,
               isLong = isSquare && node().Height() > kLong;
    // A long screen leaves 14 a side, a shorter one 150 for the columns, and a triangle takes the
    // full width. A height of 2400 gives a square stage 2400 - 684 - 524 = 1192; exactly 2080
    // still counts as short and gives 1134.
    const float side = isLong ? 14 : isSquare ? 150 : 0;
    CompleteTweens(stage);  // a tremor would bring back the old place
    stage->SetPlace(Stretch{side, kBelowBoard, side, isLong ? 524 : kAboveBoard});
    for (const auto& [part, beside, above] : _parts) {
      part->SetPlace(isLong ? above : beside);
      if (auto* column = part->Get<ColumnLayout>()) column->SetEnabled(!isLong);
      if (auto* row = part->Get<RowLayout>()) row->SetEnabled(isLong);
    }
  }

 private:
  struct Part {
    Ref<Node> node;
    Place beside, above;
  };
  std::vector<Part> _parts;
};

void BuildWith(Node& screen, PlinkoLook look) {
  auto& menu = screen.Add<PlinkoMainMenu>();
  Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {760, 760}, .strength = 0.2f});
  const Lobby& lobby = AddLobby(menu);

  Node& stage = screen.AddChild("Stage", Stretch{.bottom = kBelowBoard, .top = kAboveBoard});
  screen.Add<ShakeController>().shakeTarget = stage;
  const PlinkoBoard board = AddPlinkoBoard(stage, look);
  menu.machine = board.machine;
  menu.ballGlow = board.ballGlow;

  AddPanel(menu);
  AddWinHistory(screen);
  AddEffectZones(board);
  BonusBar& bonusBar = AddBonusBar(screen);
  AddBonusItems(board, bonusBar);
  AddShields(menu, board);
  AddMultiplyGates(menu, board);
  AddJackpot(menu, board);
  menu.effectCreator = AddSlotVFXSpawner(screen);
  Templates::Get().Register("Prefabs/Menu/FreeBalls", BuildFreeBalls);
  AddPlinkoTutorials(menu);

  auto& room = screen.Add<SquareBoardRoom>();
  room.machine = board.machine;
  room.stage = stage;
  // These rows share the 524 kept free above a long board: 186 + 108 = 294, the bar 324 + 60 =
  // 384, then 412 + 108 = 520. Whoever moves one has to check the others.
  room.LayDownColumn(*lobby.column, {28, -186}, 12);
  room.LayDown(bonusBar.node(), Place::TopLeft({28, -324}, {802, 60}));
  room.LayDownColumn(BoostColumn(menu), {48, -412}, 52);
}

void BuildPlinko(Node& screen) { BuildWith(screen, PlinkoLook::Chips); }
void BuildEggPlinko(Node& screen) { BuildWith(screen, PlinkoLook::Eggs); }

}  // namespace

Game PlinkoGame() {
  return {GameKind::Of<PlinkoModel>("plinko_model_v3", {TarvoApp::Plinko}),
          Moods::Lagoon,
          BuildPlinko,
          "Plinko",
          {"art/chip"}};
}

// The model key is that of the other game; the shape of the board comes with the loaded model, not
// with the look.
Game EggPlinkoGame() {
  return {GameKind::Of<PlinkoModel>("plinko_model_v3", {TarvoApp::Ovrin}),
          Moods::Forest,
          BuildEggPlinko,
          "Ovrin",
          {"art/egg"}};
}

}  // namespace gems

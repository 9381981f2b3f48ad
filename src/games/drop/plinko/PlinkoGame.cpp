#include "games/drop/plinko/PlinkoGame.h"

#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/drop/plinko/BonusItemController.h"
#include "games/drop/plinko/EffectZones.h"
#include "games/drop/plinko/FreeBallsMenu.h"
#include "games/drop/plinko/JackpotController.h"
#include "games/drop/plinko/MultiplyGateController.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "games/drop/plinko/PlinkoTutorials.h"
#include "games/drop/plinko/ShieldController.h"
#include "games/drop/plinko/WinHistory.h"
#include "platform/objects/Templates.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/widgets/ShakeController.h"

namespace gems {
namespace {

void AddPanel(PlinkoMainMenu& menu) {
  auto& panel = ControlPanel(menu.node());
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/i-rows", LocalizationUtils::GetLocalizedString("PLINKO.ROWS"));
  PlayButton(panel).onClick.Add(menu, &PlinkoMainMenu::OnPlayButtonClick);
  panel.selectionController->relationship = SelectionRelationship::BoardDependentRisk;
  menu.controlGroups = {panel};
}

}  // namespace

GameKind PlinkoGame() { return GameKind::Of<PlinkoModel>("plinko_model_v3", {TarvoApp::Plinko}); }

GameKind EggPlinkoGame() { return GameKind::Of<PlinkoModel>("plinko_model_v3", {TarvoApp::Ovrin}); }

namespace {

void BuildWith(Node& screen, PlinkoLook look) {
  auto& menu = screen.Add<PlinkoMainMenu>();
  Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {760, 760}, .strength = 0.2f});
  AddLobby(menu);

  // A square board is as wide at the top, where the lobby's buttons are.
  const float side = look == PlinkoLook::Eggs ? 150 : 0;
  Node& stage = screen.AddChild("Stage", Stretch{side, 684, side, 262});
  screen.Add<ShakeController>().shakeTarget = stage;
  const PlinkoBoard board = AddPlinkoBoard(stage, look);
  menu.machine = board.machine;
  menu.ballGlow = board.ballGlow;

  AddPanel(menu);
  AddWinHistory(screen);
  AddEffectZones(board);
  AddBonusItems(board, AddBonusBar(screen));
  AddShields(menu, board);
  AddMultiplyGates(menu, board);
  AddJackpot(menu, board);
  menu.effectCreator = AddSlotVFXSpawner(screen);
  Templates::Get().Register("Prefabs/Menu/FreeBalls", BuildFreeBalls);
  AddPlinkoTutorials(menu);
}

}  // namespace

void BuildPlinko(Node& screen) { BuildWith(screen, PlinkoLook::Chips); }
void BuildEggPlinko(Node& screen) { BuildWith(screen, PlinkoLook::Eggs); }

}  // namespace gems

/*
 * Puts the Brennel screen together and describes the game to the shell. BuildBrennel creates the
 * menu first and then fills in its references, since the later parts are built from them: the lost
 * stake hangs on the machine's node, and AddPanel needs the machine to connect the golden goal.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/effects/LostStake.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/specialty/brennel/BoostOffers.h"
#include "games/specialty/brennel/BrennelMenu.h"
#include "games/specialty/brennel/BrennelPlayTutorial.h"
#include "games/specialty/brennel/PenaltyArea.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/HomeTutorials.h"

namespace gems {
namespace {

void AddPanel(BrennelMenu& menu) {
  auto& panel = ControlPanel(menu);
  // How many risks there are to choose from depends on the chosen board: the menu counts those of
  // Board().
  panel.selectionController->relationship = SelectionRelationship::BoardDependentRisk;
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/i-target", Localized("BRENNEL.TARGETS"));
  Button& play = PlayButton(panel);
  menu.machine->goldenGoalController = AddGoldenGoal(menu.node(), play);
  // The boost asks the machine whether a ball is in the air before it lets its time stand still,
  // so menu.machine must be set before this panel is built.
  menu.machine->goldenGoalController->machine = menu.machine;
}

void BuildBrennel(Node& screen) {
  auto& menu = screen.Add<BrennelMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.69f}, .radius = {820, 800}, .strength = 0.16f});
  menu.machine = AddPenaltyArea(screen.AddChild("Room", Stretch{.bottom = PanelHeight::Betting, .top = 150}));
  menu.lostStake = AddLostStake(menu.machine->node(), Place::Center({0, 285}, {}));
  AddLobby(menu);
  menu.streakProgressBar = AddStreakBar(screen);
  // Found by its name, so a node called Floodlights must already be under the screen.
  menu.streakProgressBar->crowdLight = screen.Descendant("Floodlights")->Get<CanvasGroup>();
  AddPanel(menu);
  TutorialsOf(menu).Add<BrennelPlayTutorial>();
  AddBoostMenu<FreezeOffer>();
  AddBoostMenu<GoldenGoalOffer>();
}

}  // namespace

Game BrennelGame() {
  return {GameKind::Of<BrennelModel>("brennel_model", {TarvoApp::Brennel}),
          Moods::Felt,
          BuildBrennel,
          "Brennel",
          {"art/skill/keeper-head-glad"}};
}

}  // namespace gems

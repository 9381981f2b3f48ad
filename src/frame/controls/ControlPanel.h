#pragma once

#include "frame/bets/BetController.h"
#include "frame/bets/CarouselBetController.h"
#include "frame/bets/SnappingSliderBetController.h"
#include "frame/controls/MineGameControlGroup.h"
#include "frame/controls/PollarnGameControlGroup.h"
#include "frame/menu/BaseMainMenu.h"
#include "frame/selection/RewardedPagingSelector.h"
#include "frame/selection/SteppedBoardSelector.h"
#include "frame/selection/UnfoldingSelector.h"
#include "ui/theme/Blocks.h"

namespace gems {

// Of most games, for what stands above the panel.
namespace PanelHeight {
inline constexpr float Betting = 680, Round = 404;
}

// On a screen that is no game.
template <typename Group = GameControlGroup>
Group& ControlPanel(Node& screen, float height = PanelHeight::Betting) {
  Node& sheet = Sheet(screen, height);
  auto& panel = sheet.Add<Group>();
  panel.selectionController = sheet.Add<SelectionController>();
  return panel;
}

// The panel at the foot of a game's screen is put together from these, from top to bottom:
//
//   auto& panel = ControlPanel<LimboGameControlGroup>(menu);
//   BetRow(panel);
//   RiskPicker(panel);
//   BoardPicker(panel, "art/i-rows", "Rows");
//   PlayButton(panel);
//
// Bets and choices fade and can't be changed while a round runs.
template <typename Group = GameControlGroup>
Group& ControlPanel(BaseMainMenu& menu, float height = PanelHeight::Betting) {
  auto& panel = ControlPanel<Group>(menu.node(), height);
  menu.controlGroups.emplace_back(panel);
  return panel;
}

// --- The bet: one of these

BetController& BetRow(GameControlGroup& panel, const Place& place = Spots::FirstRow);
SnappingSliderBetController& BetSlider(GameControlGroup& panel, const Place& place = Spots::FirstRow);
CarouselBetController& BetChips(GameControlGroup& panel, const Place& place = Spots::FirstRow);

// --- The choices: at most one for the risk and one for the board

// Where they stand side by side; one alone takes all the width. Needed only when it isn't the usual place.
Node& ChoiceRow(GameControlGroup& panel, const Place& place = Spots::SecondRow);
// For games whose round needs the place of the choices: the panel keeps it, also where there are none.
void KeepChoiceRoom(GameControlGroup& panel);

UnfoldingSelector& RiskPicker(GameControlGroup& panel);
// For games that call it something else, such as the number of balls.
UnfoldingSelector& RiskPicker(GameControlGroup& panel, std::string_view icon, std::string_view label);
UnfoldingSelector& BoardPicker(GameControlGroup& panel, std::string_view icon, std::string_view label);
RewardedPagingSelector& RiskStepper(GameControlGroup& panel);
SteppedBoardSelector& BoardSlider(GameControlGroup& panel, std::string_view label);

// ---

// Plays the game whose panel it is.
Button& PlayButton(GameControlGroup& panel);
// For a button of the game's own: what a press does is said there. `loading` shows that it waits for the
// machine.
void PlaysWith(GameControlGroup& panel, Button& play, Node& loading);
// Takes the place of Play while a board is open.
Button& TakeButton(MineGameControlGroup& panel);
// For rounds of steps: the sheet sinks, and Play makes room for two buttons. Comes after all other parts.
void StepButtons(PollarnGameControlGroup& panel, std::string_view collect, std::string_view go);
// For games in which the player has to know the bet during a round: it stays bright, and only its buttons go.
void KeepBetReadable(GameControlGroup& panel);

}  // namespace gems

/*
 * Builds the fishing screen and describes the game to the shell. The scene is stacked from back to
 * front: sea, weeds, fish, cat and boat, then waves. After it come the numbers and the panel, and
 * the parts are tied together as soon as both ends exist: rod to line, hold to caught fish, sheet
 * to fish. During a round the panel shrinks, and its hidden rows sink along with it.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/effects/LostStake.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/drop/climb/ClimbScreen.h"
#include "games/drop/fishing/FishingMainMenu.h"
#include "games/drop/fishing/Water.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

// While the line is out, only the button is left of the panel, and the deep can be seen.
void AddPanel(FishingMainMenu& menu) {
  constexpr float kRoundHeight = 420;
  VontraGameControlGroup& panel =
      AddClimbPanel(menu, Localized("FISHING.CATCH"), Localized("FISHING.GOT_AWAY"));
  menu.gemsFrom = panel.playButton->node().AddChild("GemsFrom", Place::Top({0, -10}, {}));
  Node &bet = panel.betController->node(), &choices = ChoiceRow(panel);
  panel.controlStates.Add(ControlGroupState::Betting, {bet, choices});

  // A sheet of 900 loses 480, and the rows go down by those same 480.
  const float sinks = panel.node().Height() - kRoundHeight;
  panel.movers = {Moves(panel.node(), {}, [](Node& mark) { mark.SetSizeDelta({0, kRoundHeight}); })};
  for (Node* row : {&bet, &choices}) {  // they come up with the sheet
    panel.movers.emplace_back(
        Moves(*row, {}, [sinks](Node& mark) { mark.SetAnchoredY(mark.anchoredPosition().y - sinks); }));
  }
  for (const auto& mover : panel.movers) mover->animationDuration = 0.32s;
}

FishingMachine& AddScene(Node& screen) {
  // On long screens part of the room is above the boat, part below it.
  Node& surface = screen.AddChild("Surface", Place::At({0.5f, 0.3f}, {0, 472}, {}));
  AddSea(surface);
  AddWeeds(screen);
  auto& machine = surface.Add<FishingMachine>();
  machine.resetDelay = 0.8s;
  machine.fish = AddFish(surface);
  machine.character = AddFisher(surface);
  // Only now are there both a line and a rod; the line reads the rod as soon as it has a length.
  machine.fish->line->rod = machine.character->rod;
  machine.caughtFish = AddCaughtFish(*machine.character->hold);
  // Last, so that the water lies over the hull and the fish.
  AddWaves(surface);
  return machine;
}

void BuildFishing(Node& screen) {
  auto& menu = screen.Add<FishingMainMenu>();
  menu.light = Backdrop(screen, {.at = {0.52f, 0.64f}, .radius = {800, 760}, .strength = 0.16f});
  menu.machine = AddScene(screen);
  AddLobby(menu, BestScorePanel::BestScoreType::Multiplier);
  FishingMachine& machine = *menu.machine;
  machine.phases = screen.Add<PhaseController>();
  machine.multiplier = AddClimbNumber(screen, *machine.phases);
  // A child of the large number, so it is placed relative to that.
  Node& caught = machine.multiplier->node().AddChild("Caught", Place::Center({24, 0}, {}));
  machine.caught = caught.Add<CaughtMultiplier>();
  machine.caught->text = Label(caught, Place::Center({}, {600, 150}), "", Type::Win.Sized(96).Outlined(7));
  machine.caught->moveY = 128;  // below the number, and beside the cat's hat
  // Play switches it on and hides it again when it is done.
  machine.caught->text->node().SetActive(false);
  AddEarning(menu, {160, -556}, 84);  // between the cat's hat and the moon
  menu.lostStake = AddLostStake(screen, Place::Center({0, -60}, {}));
  AddPanel(menu);
  // After AddPanel, which makes the sheet. The fish needs it from its first update, to know where
  // to rest.
  machine.fish->sheet = menu.ControlGroup().node();
}

}  // namespace

Game FishingGame() {
  return {GameKind::Of<FlightModel>("flight_model_v3", {TarvoApp::Fishing}),
          Moods::Lagoon,
          BuildFishing,
          "Fishing",
          {"art/flight/cat-tail", "art/flight/cat-body", "art/flight/cat-head", "art/flight/cat-face-win",
           "art/flight/cat-hat", "art/flight/cat-boat", "art/flight/cat-arm"}};
}

}  // namespace gems

/*
 * Puts the screen of the scratch card game together. BuildScratch lays out the backdrop, the table
 * with its machine, prize and card, then the lobby, the free play button, the betting panel and
 * the tutorial, and ties them to one ScratchMenu. The game's entry hands BuildScratch over as a
 * function, so no node exists until that is called.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/controls/RewardedPlayButton.h"
#include "frame/effects/LostStake.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/specialty/scratch/ScratchLook.h"
#include "games/specialty/scratch/ScratchMenu.h"
#include "games/specialty/scratch/ScratchPlayTutorial.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

void AddPanel(ScratchMenu& menu) {
  auto& panel = ControlPanel(menu);
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/boards/i-grid", Localized("SCRATCH.CELLS"));
  PlayButton(panel);
  panel.clickAssistProvider->inactivityDelay = 600s;  // the cat shows what to do
  KeepBetReadable(panel);
}

// It lies under the card, and is uncovered as that leaves.
void AddPrize(Node& table, ScratchMachine& machine) {
  Node& prize = table.AddChild("Prize", Place::Center({}, {10, 10}));
  Gem(prize, Place::Center({0, 70}, {300, 300})).node().SetRotation(kAslant);
  machine.prizeAmount = GemAmount(prize, Place::Center({0, -170}, {700, 180}), 0, Type::Win.Sized(150));
  // Hidden from the start, though its place under the card is already taken.
  prize.SetActive(false);
  machine.prize = prize;
}

void BuildScratch(Node& screen) {
  auto& menu = screen.Add<ScratchMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.58f}, .radius = {800, 800}, .strength = 0.18f});
  // On long screens the card grows, but it leaves the lobby's buttons free.
  Node& room = screen.AddChild("Room", Stretch{.bottom = PanelHeight::Betting});
  Node& table = room.AddChild("Table");
  // The table spans the width and the lower 0.4 of the room, with its edges moved up by 28 and
  // 282. In a room 1,000 high it reaches from 28 to 682, and the card is as high as that.
  table.SetAnchors({0, 0}, {1, 0.4f});
  table.SetOffsets({0, 28}, {0, 282});
  menu.machine = table.Add<ScratchMachine>();
  // Has to come before the card: children added later are drawn on top.
  AddPrize(table, *menu.machine);
  menu.machine->card = AddScratchCard(table);
  // Where the goal stood, until the card leaves.
  menu.lostStake = AddLostStake(table, Place::Top({0, -138}, {}), 72);
  menu.lostStake->holdDuration = 0.4s;
  AddLobby(menu);
  Node& freePlay = FreePlayButton(screen, Place::TopRight({-Spots::Margin, -186}, {280, 132})).node();
  // The button lies outside the betting panel, so its group joins the list of what is blocked
  // during play.
  menu.blockedPanelsWhilePlaying.emplace_back(freePlay.Add<CanvasGroup>());
  AddPanel(menu);
  TutorialsOf(menu).Add<ScratchPlayTutorial>();
}

}  // namespace

Game ScratchGame() {
  return {GameKind::Of<ScratchModel>("scratch_model_v2", {TarvoApp::Scratch}),
          Moods::Plum,
          BuildScratch,
          "Scratch",
          {"art/boards/cat-ears", "art/boards/cat-head-win"}};
}

}  // namespace gems

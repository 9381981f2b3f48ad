#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/tables/thimbles/Cup.h"
#include "games/tables/thimbles/CupOffers.h"
#include "games/tables/thimbles/ThimbleMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ChoiceTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "tutorial/scripts/PlayTutorial.h"

namespace gems {
namespace {

constexpr Vec2 kStage{1080, 1240};

void AddPanel(ThimbleMenu& menu) {
  auto& panel = ControlPanel<MineGameControlGroup>(menu);
  BetRow(panel);
  // More balls are less risk: it shows how many there are.
  RiskPicker(panel, "art/ball", Localized("THIMBLES.BALLS"));
  BoardPicker(panel, "art/boards/cup", Localized("THIMBLES.CUPS"));
  KeepChoiceRoom(panel);
  panel.selectionController->relationship = SelectionRelationship::BoardDependentRisk;
  panel.controlStates.Add(ControlGroupState::Betting, {ChoiceRow(panel)});

  Node& offers = panel.node().AddChild("Features", Place::Bottom({0, 348}, {Spots::Width, 150}));
  offers.Add<RowLayout>(Flow{.spacing = 20, .widths = Sizes::Fill});
  menu.features = offers.Add<CanvasGroup>();
  menu.removeCupButton = AddRemoveCup(offers);
  menu.multiSelectButton = AddMultiSelect(offers);
  panel.controlStates.Add(ControlGroupState::InGame, {offers});

  PlayButton(panel);
  // A ball is paid at once: there is never anything to take.
  Node& unseen = panel.node().AddChild("Unseen");
  unseen.SetActive(false);
  TakeButton(panel).node().SetParent(unseen);
  KeepBetReadable(panel);
}

// What a ball is worth stands on the lamp, which lights the table.
void AddLamp(ThimbleMenu& menu, Node& stage) {
  Picture(stage, Place::Top({0, -410}, {840, 600}), "art/boards/lamp-beam");
  AddBody(stage, "Cord", Place{{0.5f, 1}, {0, -216}, {12, 1200}, {0.5f, 0}}, 6,
          [](const Mood& mood) { return Panel::Layers{{.fill = mood.raised}}; });
  menu.lampLight = Glow(stage, Place{{0.5f, 1}, {0, -350}, {840, 520}}, Warm::Deep.WithAlpha(0.6f)).node();
  Picture(stage, Place::Top({0, -204}, {336, 220}), "art/boards/lamp");
  Node& plate = AddBody(stage, "Worth", Place::Top({0, -404}, {388, 128}), 56, Bodies::WarmPill);
  menu.infoText = Label(plate, Place::Center({}, {350, 110}), "", Type::Row.Sized(84).Toned(Tone::WarmInk));
}

// A part of the table, which comes nearer when a round begins.
Node& AddToTable(ThimbleMenu& menu, Node& stage) {
  Node& part = stage.AddChild("Table", Place::Bottom({}, kStage));
  part.SetScale(ThimbleMenu::kTableAway);
  menu.table.emplace_back(part);
  return part;
}

ThimbleMachine& AddCups(Node& table) {
  Node& row = table.AddChild("Cups", Place::Bottom({0, 168}, {kStage.x, kCupSize.y}));
  auto& machine = row.Add<ThimbleMachine>();
  Text& invitation = Label(table, Place::Bottom({0, 52}, {700, 90}), Localized("THIMBLES.PICK_NOW"),
                           Type::Row.Sized(64).Toned(Tone::Light));
  machine.invitation = invitation.node().Add<CanvasGroup>();
  machine.invitation->alpha = 0;
  machine.grid = row.Add<GridLayout>(Cells{.cellSize = kCupSize, .spacing = {44, 0}, .rows = 1});
  machine.cellTemplate = row.Build("Cup", BuildCup).Get<Cell>();
  machine.cellTemplate->node().SetActive(false);
  return machine;
}

void AddTutorials(ThimbleMenu& menu) {
  Node& tutorials = TutorialsOf(menu);
  // The balls can be seen only for a moment, which must not be missed in the dark.
  auto& play = tutorials.Add<PlayTutorial>(menu);
  play.alsoLit = {menu.machine->node()};
  play.wordsAt = WordsPlace{WordsPlace::Below, menu.machine->node()};
  auto& balls = tutorials.Add<ChoiceTutorial>(menu, TutorialType::RiskSelection, "THIMBLES.TUTORIAL_BALLS");
  balls.findChanging = [&menu] { return menu.machine->PreviewGemIcons(); };
}

// Where there is more room than it needs, most of that is above it.
Node& AddStage(Node& screen) {
  return screen.AddChild("Room", Stretch{.bottom = PanelHeight::Betting})
      .AddChild("Stage", Place::At({0.5f, 0.3f}, {}, kStage));
}

void BuildThimbles(Node& screen) {
  auto& menu = screen.Add<ThimbleMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.55f}, .radius = {820, 760}, .strength = 0.16f});
  Node& back = AddStage(screen);
  AddLamp(menu, back);
  Node& table = AddToTable(menu, back);
  Picture(table, Place::Top({0, -766}, {1248, 508}), "art/boards/table");
  Glow(table, Place{{0.5f, 1}, {0, -980}, {1040, 340}}, Warm::Ember.WithAlpha(0.12f));
  AddLobby(menu);
  KeepInRound(menu);
  AddFreePlay(menu);

  // In front of the lobby's buttons, which are dim while a round runs.
  Node& front = AddStage(screen);
  menu.machine = AddCups(AddToTable(menu, front));
  Node& picks = Well(front, Place::Top({0, -566}, {320, 72}));
  menu.multiSelectText = Label(picks, Place::Center({}, {290, 70}), "", Type::Row.Sized(46));
  picks.SetActive(false);
  AddPanel(menu);
  ShortenLobbyColumn(menu, 4);  // the cups come below
  AddTutorials(menu);
}

}  // namespace

Game ThimbleGame() {
  return {GameKind::Of<ThimbleModel>("thimble_model", {TarvoApp::Thimbles}),
          Moods::Felt,
          BuildThimbles,
          "Thimbles",
          {"art/boards/cup", "art/boards/cup-happy"}};
}

}  // namespace gems

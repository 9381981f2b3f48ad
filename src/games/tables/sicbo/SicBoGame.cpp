/*
 * Builds the Sic Bo screen and describes the game by its kind, mood, builder, title and picture.
 * The menu is added first, as the tray, lobby, betting fields, control panel and tutorial are then
 * hung onto it. The fields are stored in the order in which the bets are numbered, since the menu
 * later finds a bet's field by its index.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/tables/fields/BetFields.h"
#include "games/tables/sicbo/SicBoMenu.h"
#include "platform/data/Format.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "tutorial/scripts/TableBetTutorial.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

// Low enough for the lobby's column to end above the fields on the shortest screens.
constexpr float kPanelHeight = 580, kNumbers = 158, kOthers = 100;
constexpr Vec2 kTray{780, 616};
constexpr float kFieldsBottom = kPanelHeight + 14;
// Three rows have two gaps between them: 594 + 158 + 2 * 100 = 952, plus the gaps. The room for
// the tray starts from here.
constexpr float kFieldsTop = kFieldsBottom + kNumbers + 2 * (kOthers + BetFields::kGap);

// Six numbers, three patterns, and what the sum may be.
void AddFields(SicBoMenu& menu) {
  BetFields& fields = AddBetFields(menu.node(), kFieldsBottom, kFieldsTop);
  Node& numbers = fields.AddRow(kNumbers);
  // Buttons 0 to 5 stand for bet types 1 to 6, so no other field may be added before them.
  for (int number = 1; number <= 6; ++number) {
    menu.betButtons.emplace_back(
        AddPictureField(numbers, {.size = {146, kNumbers}}, Format("art/cards/eyes-{0}", number)));
  }
  // Buttons 6 to 8 are all different, any double and any triple; 9 to 12 are small, big, odd and
  // even.
  for (const auto& [count, width] : {std::pair{3, 332.0f}, {4, 246.0f}}) {
    Node& row = fields.AddRow(kOthers);
    for (int i = 0; i < count; ++i)
      menu.betButtons.emplace_back(AddBetField(row, {.size = {width, kOthers}}));
  }
}

void BuildSicBo(Node& screen) {
  auto& menu = screen.Add<SicBoMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.74f}, .radius = {820, 800}, .strength = 0.16f});
  Node& room = AddRoomAboveFields(screen, kFieldsTop);
  Node& stage = room.AddChild("Stage", Place::Center({}, {1060, 760}));
  stage.Add<FitsRoom>().largest = 1.3f;
  Node& place = stage.AddChild("Place", Place::Center({0, 30}, kTray));
  menu.machine = AddSicBoTray(place, Place::Center({}, kTray));
  // Scales the node around the tray, so the stage with its FitsRoom is left alone.
  menu.rectStater = Moves(place, {}, [](Node& mark) { mark.SetScale(1.04f); });
  AddLobby(menu);
  KeepInRound(menu);
  AddFields(menu);

  auto& panel = ControlPanel<BetGameControlGroup>(menu, kPanelHeight);
  BetChipsWithUndo(panel, Place::Bottom({0, 396}, {Spots::Width, 144}));
  PlayButton(panel);
  panel.chipEffects = AddVFXSpawner(screen, BuildGemVFX);
  // The six are the number fields, which come first in betButtons.
  TutorialsOf(menu).Add<TableBetTutorial>(
      menu, std::vector<TableBetTutorial::BetStep>{{.textKey = "SIC_BO.TUTORIAL_NUMBER", .fieldCount = 6}});
}

}  // namespace

Game SicBoGame() {
  return {GameKind::Of<SicBoModel>("game_machine_model", {TarvoApp::SicBo}),
          Moods::Garnet,
          BuildSicBo,
          "Sic Bo",
          {"art/cards/die-6"}};
}

}  // namespace gems

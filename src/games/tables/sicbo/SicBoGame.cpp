#include "games/tables/sicbo/SicBoGame.h"

#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/tables/sicbo/SicBoMenu.h"
#include "platform/data/Format.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "tutorial/scripts/TableBetTutorial.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

// Low enough for the lobby's column to end above the fields on the shortest screens.
constexpr float kNumbers = 158, kOthers = 100, kGap = 9;
constexpr float kPanelHeight = 580, kFieldsHeight = kNumbers + 2 * kOthers + 2 * kGap, kAbovePanel = 14;

// Six numbers, three patterns, and what the sum may be.
void AddFields(SicBoMenu& menu, Node& table) {
  const auto addRow = [&](float top, float height, int count, auto addField) {
    const float width = (Spots::Width - kGap * static_cast<float>(count - 1)) / static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
      const Place place = Place::TopLeft({static_cast<float>(i) * (width + kGap), -top}, {width, height});
      menu.betButtons.emplace_back(addField(place, i));
    }
  };
  const auto addPlain = [&table](const Place& place, int) -> ChipBetButton& { return AddBetField(table, place); };
  addRow(0, kNumbers, 6, [&table](const Place& place, int i) -> ChipBetButton& {
    return AddPictureField(table, place, Format("art/cards/die-{0}", i + 1), 80);
  });
  addRow(kNumbers + kGap, kOthers, 3, addPlain);
  addRow(kNumbers + kOthers + 2 * kGap, kOthers, 4, addPlain);
}

}  // namespace

GameKind SicBoGame() { return GameKind::Of<SicBoModel>("game_machine_model", {TarvoApp::SicBo}); }

void BuildSicBo(Node& screen) {
  auto& menu = screen.Add<SicBoMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.74f}, .radius = {820, 800}, .strength = 0.16f});
  constexpr float kTableTop = kPanelHeight + kAbovePanel + kFieldsHeight;
  Node& room = screen.AddChild("Room", Stretch{.bottom = kTableTop, .top = 150});
  Node& stage = room.AddChild("Stage", Place::Center({}, {800, 520}));
  stage.Add<FitsRoom>().largest = 1.06f;
  Node& place = stage.AddChild("Place", Place::Center({}, {752, 446}));
  menu.machine = AddSicBoTray(place, Place::Center({}, {752, 446}));
  menu.rectStater = Moves(place, [](Node&) {}, [](Node& mark) { mark.SetScale(1.08f); });
  AddLobby(menu);
  AddFields(menu, screen.AddChild("Fields", Place::Bottom({0, kPanelHeight + kAbovePanel}, {Spots::Width, kFieldsHeight})));

  auto& panel = ControlPanel<BetGameControlGroup>(screen, kPanelHeight);
  BetChipsWithUndo(panel, Place::Bottom({0, 396}, {Spots::Width, 144}));
  PlayButton(panel).onClick.Add(menu, &SicBoMenu::OnPlayButtonClick);
  panel.chipEffects = AddVFXSpawner(screen, BuildGemVFX);
  menu.controlGroups = {panel};
  TutorialsOf(menu).Add<TableBetTutorial>(
      menu, std::vector<TableBetTutorial::BetStep>{{.textKey = "SIC_BO.TUTORIAL_NUMBER", .fieldCount = 6}});
}

}  // namespace gems

#include <algorithm>

#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "frame/popups/RewardCollect.h"
#include "games/Games.h"
#include "games/board/mines/MineCell.h"
#include "games/board/mines/MineMenu.h"
#include "games/board/mines/MineTutorials.h"
#include "platform/canvas/Screen.h"
#include "platform/objects/Templates.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

constexpr float kHitsEnd = 274;  // from the top of the screen
constexpr float kBoard = 780, kGap = 12;

// --- The panel

// In the place of a picker while a board is open.
Text& Counter(Node& parent, const Place& place, std::initializer_list<std::string_view> picture) {
  Node& well = Well(parent, place);
  for (const std::string_view part : picture) Picture(well, Place::Center({-46, 0}, {80, 80}), part);
  return Label(well, Place::Center({100, 0}, {180, 80}), "", Type::Bet.Sized(70).Left());
}

void AddPanel(MineMenu& menu) {
  auto& panel = ControlPanel<MineGameControlGroup>(menu);
  BetRow(panel);
  // More cells are no more risk than fewer: it shows the size of the board.
  RiskPicker(panel, "art/boards/i-grid", Localized("MINE.SIZE"));
  BoardPicker(panel, "art/mine", Localized("MINE.MINES"));
  KeepChoiceRoom(panel);

  Node& counters = panel.node().AddChild("Counters", Stretch{});
  panel.gemCountText = Counter(counters, Spots::SecondRowLeft, {"art/gem-m"});
  panel.mineCountText =
      Counter(counters, Spots::SecondRowRight, {"art/boards/mine-body", "art/boards/mine-grin"});
  panel.controlStates.Add(ControlGroupState::Betting, {ChoiceRow(panel)});
  panel.controlStates.Add(ControlGroupState::InGame, {counters});

  PlayButton(panel);
  TakeButton(panel).onClick.Add(menu, &MineMenu::OnPayoutButtonClick);
  KeepBetReadable(panel);
}

// --- The board

// The board and its chest are larger on long phones, as far as there is room beside the lobby's column.
class GrowsOnLongScreens : public Component {
 public:
  void OnLateUpdate() override {
    const Vec2 screen = Screen::Get().size() / Screen::kReference;
    node().SetScale(std::clamp((screen.y / screen.x + 1) / 2, 1.0f, 1.15f));
  }
};

MineMachine& AddBoard(Node& parent) {
  Node& board = AddBody(parent, "Board", Place::Bottom({}, {kBoard, kBoard}), 46, [](const Mood& mood) {
    return Panel::Layers{Bodies::Shadow(mood, 20, 80, 0.9f, 10),
                         {.fill = {Mix(mood.abyss, mood.body, 0.4f), Mix(mood.abyss, mood.body, 0.9f)}},
                         Bodies::Rim(mood.light, 0.5f, 0.7f)};
  });
  Node& cells = board.AddChild("Cells", Stretch{});
  auto& machine = board.Add<MineMachine>();
  machine.grid = cells.Add<GridLayout>(Cells{.spacing = {kGap, kGap}, .padding = kGap});
  machine.cellTemplate =
      cells.Build("Cell", BuildMineCell, Ref<RevealLight>(AddRevealLight(board))).Get<Cell>();
  machine.cellTemplate->node().SetActive(false);
  return machine;
}

// The large gem above the amount is the only one.
void BuildMineReward(Node& popup) {
  BuildRewardCollect(popup);
  const AmountText& amount = *popup.Get<RewardCollect>()->rewardText;
  amount.gem->SetSize({});
  amount.text->paint.color = Color::Hex(0xEFC944);
}

void BuildMines(Node& screen) {
  auto& menu = screen.Add<MineMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.58f}, .radius = {780, 800}});
  AddLobby(menu).column->SetAnchoredY(-kHitsEnd - 30);
  AddFreePlay(menu);

  // The board and the chest behind its upper edge, in the middle of what is free.
  Node& stage = screen.AddChild("Stage", Stretch{.bottom = PanelHeight::Betting, .top = kHitsEnd});
  Node& middle = stage.AddChild(
      "Middle", Place{.at = {-kBoard / 2, 8}, .size = {kBoard, kBoard + 142}, .pivot = {0, 0.5f}});
  middle.Add<GrowsOnLongScreens>();
  menu.keyManager = AddMineKeys(middle, Place::Top({}, {176, 164}));
  menu.machine = AddBoard(middle);

  AddPanel(menu);
  menu.ControlGroup().hitController = AddHits(screen);
  menu.keyManager->effectCreator = AddVFXSpawner(screen, BuildGemVFX);
  AddMineTutorials(menu);
  Templates::Get().RegisterOwn("Prefabs/Menu/RewardCollect", BuildMineReward);
}

}  // namespace

Game MineGame() {
  return {GameKind::Of<MineModel>("mine_model_v2", {TarvoApp::Mines}),
          Moods::Garnet,
          BuildMines,
          "Mines",
          {"art/boards/mine-body", "art/boards/mine-grin"}};
}

}  // namespace gems

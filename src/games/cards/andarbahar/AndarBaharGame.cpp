/*
 * Builds the whole screen: the table with its machine, the bet fields, the control panel and the
 * tutorial, all tied to one menu. The builders fill the menu's and the machine's references, and
 * the code that runs the round later finds piles, lights and fields by their position in these
 * lists. So the order in which they are added is part of the contract. The table has to exist
 * before the tutorial, which lights its node.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/cards/andarbahar/AndarBaharMenu.h"
#include "games/cards/deck/CardLook.h"
#include "games/tables/fields/BetFields.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "tutorial/scripts/TableBetTutorial.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

// The sides stand beside the lobby's column, the ranges below it.
constexpr float kPanelHeight = 668;
constexpr Vec2 kSide{380, 130}, kRange{246, 104};
constexpr float kFieldsBottom = kPanelHeight + 14;
// One row of sides and two rows of ranges above the panel: 682 + 130 + 2 * 104 = 1020, plus two
// gaps.
constexpr float kFieldsTop = kFieldsBottom + kSide.y + 2 * (kRange.y + BetFields::kGap);

// --- Cards

constexpr Vec2 kTable{752, 590};
constexpr float kBench = 40;  // on which all cards stand

Node& AddCardPlace(Node& table, float x, float width) {
  const float scale = width / PlayingCard::kSize.x;
  // The place is laid out at the size it will have on screen, but then keeps the native card size
  // and is scaled instead. A width of half a card gives a scale of 0.5, so what lies in it can use
  // PlayingCard::kSize unchanged.
  Node& place = table.AddChild("CardPlace", Centered(Place::Bottom({x, kBench}, PlayingCard::kSize * scale)));
  place.SetSizeDelta(PlayingCard::kSize);
  place.SetScale(scale);
  return place;
}

Node& AddSidePile(Node& table, float x, std::string_view name) {
  constexpr float kWidth = 204, kHeight = kWidth / PlayingCard::kSize.x * PlayingCard::kSize.y, kRim = 8;
  // The bed is larger than the card by the rim on each side and starts lower by the same amount,
  // so the card sits in its middle.
  Node& bed =
      AddBody(table, "Pile", Place::Bottom({x, kBench - kRim}, {kWidth + 2 * kRim, kHeight + 2 * kRim}), 36,
              Bodies::Well);
  // The name is added before the card place, so cards cover it once they lie there.
  Label(bed, Place::Center({}, {kWidth - 20, 50}), name, Type::Label.Sized(36));
  return AddCardPlace(table, x, kWidth);
}

AndarBaharMachine& AddTable(Node& place) {
  Node& table = place.AddChild("Table", Place::Bottom({}, kTable));
  const Color cool = MoodOf(table).light;
  Node& steps = table.AddChild("Steps", Stretch{});
  steps.Add<CanvasGroup>().alpha = 0.3f;
  Halos& halos = AddHalos(steps, Place::Bottom({0, 230}, {}), {620, 860, 1120}, Halos::Shape::Gem, cool);
  Glow(table, Place::Center({0, -60}, {640, 700}), Warm::Deep.WithAlpha(0.4f));

  auto& machine = table.Add<AndarBaharMachine>();
  machine.halos = halos;
  constexpr float kBesideMiddle = 256;
  AddBody(table, "Bench", Place::Bottom({0, kBench - 36}, {kTable.x, 62}), 31, Bodies::Row);
  Glow(table, Place::Bottom({0, kBench - 66}, {620, 60}), cool.WithAlpha(0.7f));
  // Andar left, Bahar right: DealSideCard uses the value of AndarBaharSide as the index.
  machine.sidePileRects = {AddSidePile(table, -kBesideMiddle, kAndarBaharSides[0]),
                           AddSidePile(table, kBesideMiddle, kAndarBaharSides[1])};
  machine.middlePileRect = AddCardPlace(table, 0, 270);
  // The same order again, with the middle last. ShowMatch takes light 0 or 1 for the winning side
  // and the last one for the middle card.
  for (const auto& place : {machine.sidePileRects[0], machine.sidePileRects[1], machine.middlePileRect}) {
    machine.matchLights.emplace_back(Glow(*place, Place::Center({}, {520, 620}), Color::White()));
    // Dark until a match is shown.
    machine.matchLights.back()->color.a = 0;
  }
  machine.dealtCardCountText = Label(table, Place::Top({0, 0}, {300, 130}), "", Type::Win.Sized(128));
  machine.questionText =
      Label(table, Place::Top({-30, -36}, {kTable.x, 110}), "", Type::Label.Sized(42).Toned(Tone::Ink));
  // Hidden until BeginDeal has laid the middle card. It shares the top of the table with the
  // count, and ShowCount fades it out when the count appears.
  machine.questionText->color.a = 0;
  machine.dealer = AddDealer(table, Place::Bottom({330, 492}, {}), 140, -10, BuildFaceCard);
  return machine;
}

// --- Fields and panel

void AddFields(AndarBaharMenu& menu) {
  // The fields must come in the order of AndarBaharOptions, because the menu uses one index for
  // the button and the bet: 0 and 1 are the sides, 2 to 9 the ranges.
  BetFields& fields = AddBetFields(menu.node(), kFieldsBottom, kFieldsTop);
  const auto addRow = [&](int count, Vec2 size, float width) {
    Node& row = fields.AddRow(size.y, width);
    for (int i = 0; i < count; ++i) menu.betButtons.emplace_back(AddBetField(row, {.size = size}));
  };
  // Exactly as wide as two sides and the gap between them.
  addRow(2, kSide, 2 * kSide.x + BetFields::kGap);
  // Two rows of four give eight fields, the most ranges that AndarBaharSegmentModel::Validate lets
  // through.
  for (int row = 0; row < 2; ++row) addRow(4, kRange, 0);
}

BaseRewardedVideoBtn& AddVideo(AndarBaharControlGroup& panel, const Place& place, std::string_view label,
                               AndarBaharMenu& menu, void (AndarBaharMenu::*onClicked)(), AdPlaces video) {
  Button& button = Video(panel.node(), place, Localized(label));
  // The click goes to the menu, which decides when the video may begin and then calls Watch.
  button.onClick.Add(menu, onClicked);
  return AddRewardedVideo(button, video);
}

void AddPanel(AndarBaharMenu& menu) {
  auto& panel = ControlPanel<AndarBaharControlGroup>(menu, kPanelHeight);
  BetChipsWithUndo(panel, Place::Bottom({0, 510}, {Spots::Width, 132}));
  panel.shuffleRewardedVideoBtn =
      AddVideo(panel, Place::Bottom({-308, 390}, {400, 102}), "ANDAR_BAHAR.SHUFFLE", menu,
               &AndarBaharMenu::OnShuffleClicked, AdPlaces::shuffle_rewarded);
  panel.stopRebetRewardedVideoBtn =
      AddVideo(panel, Place::Bottom({208, 390}, {600, 102}), "ANDAR_BAHAR.STOP", menu,
               &AndarBaharMenu::OnStopClicked, AdPlaces::stop_rebet_rewarded);
  PlayButton(panel);
  panel.chipEffects = AddVFXSpawner(menu.node(), BuildGemVFX);
}

void AddTutorial(AndarBaharMenu& menu) {
  const size_t sides = kAndarBaharSides.size();
  // The first step points at fields 0 and 1 with the table lit as well, the second at the eight
  // range fields that follow.
  TutorialsOf(menu).Add<TableBetTutorial>(
      menu,
      std::vector<TableBetTutorial::BetStep>{
          {.textKey = "ANDAR_BAHAR.TUTORIAL_SIDE", .fieldCount = sides, .alsoLit = {menu.machine->node()}},
          {.textKey = "ANDAR_BAHAR.TUTORIAL_RANGE", .firstField = sides, .fieldCount = 8}});
}

void BuildAndarBahar(Node& screen) {
  auto& menu = screen.Add<AndarBaharMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.72f}, .radius = {820, 800}, .strength = 0.16f});
  // The room for the table begins 16 above the topmost row of fields.
  Node& room = AddRoomAboveFields(screen, kFieldsTop + 16);
  Node& stage = room.AddChild("Stage", Place::Center({}, kTable));
  stage.Add<FitsRoom>().largest = 1.26f;
  Node& place = stage.AddChild("Place", Place::Bottom({}, kTable));
  menu.machine = AddTable(place);
  // Beside the lobby's column, then as large as there is room for.
  menu.rectStater = Moves(place, [](Node& mark) { mark.SetScale(0.78f); });
  AddLobby(menu);
  KeepInRound(menu);
  AddFields(menu);
  AddPanel(menu);
  ShortenLobbyColumn(menu, 2);  // the cards come below
  AddTutorial(menu);
}

}  // namespace

Game AndarBaharGame() {
  return {GameKind::Of<AndarBaharModel>("game_machine_model", {TarvoApp::AndarBahar}),
          Moods::Plum,
          BuildAndarBahar,
          "Andar Bahar",
          {"art/cards/card-back"}};
}

}  // namespace gems

/*
 * Builds the blackjack screen in code and ties its parts together. BuildBlackjack lays the
 * backdrop and the cloth, then the lobby, the table and the panel. The table part hands back the
 * machine, which the menu keeps, and the panel's buttons report their clicks to the same menu.
 * Seats, piles and buttons are stored as references in the components that use them, so a part has
 * to exist before it is assigned.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/cards/blackjack/BlackjackPlayTutorial.h"
#include "games/cards/blackjack/BlackjackResult.h"
#include "games/cards/deck/CardLook.h"
#include "platform/canvas/Layout.h"
#include "platform/objects/Templates.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/HomeTutorials.h"

namespace gems {
namespace {

constexpr float kTopBar = 150;

// --- The table

constexpr Vec2 kDealersPlace{0.5f, 0.734f}, kOwnPlace{0.5f, 0.275f};
// Makes a card at the player's own place 252 units wide, whatever the size of the card itself.
constexpr float kOwnScale = 252 / PlayingCard::kSize.x;

struct SeatPlan {
  Vec2 anchor;  // in the room between the top bar and the panel
  float scale;
  int hands;
};

// The number of hands also tells whose seat it is: 0 is the dealer, 1 another player, more than 1
// the local player. The dealer still gets one pile, as at least one is built; the local player
// gets a second one for a split.
BlackjackSeat& AddSeat(Node& table, std::string name, const SeatPlan& plan, Color light) {
  const bool isOwn = plan.hands > 1, isDealer = plan.hands == 0;
  Node& node = table.AddChild(std::move(name), Place::At(plan.anchor, {}, {}));
  node.SetScale(plan.scale);
  auto& seat = node.Add<BlackjackSeat>();
  seat.isDealer = isDealer;
  seat.turnLight = node.AddChild("Light").Add<CanvasGroup>();
  // Starts unseen, so no seat looks as if it had the turn before a round begins.
  seat.turnLight->alpha = 0;
  // The warm one covers the cloth: added to green it would be olive.
  Glow(seat.turnLight->node(), Place::Center({}, {760, 700}), light).layers.front().additive = !isOwn;

  const ArcLayoutSettings layout{.itemSize = PlayingCard::kSize,
                                 .curvature = 0.0006f,
                                 .maxWidth = 420,
                                 .spacing = isDealer ? 190.0f : 95.0f,
                                 .adaptToCount = true,
                                 .spacingAtMaxCount = 60};
  for (int hand = 0; hand < std::max(1, plan.hands); ++hand) {
    seat.piles.emplace_back(node.Build("Hand", BuildBlackjackPile, layout, isOwn).Get<BlackjackPile>());
  }
  return seat;
}

// Inside its edges the cloth is covered with boxes in its own colour: they hide what is behind, so that the light
// there is painted only where it is seen. The lowest one goes on behind the panel.
void AddFelt(Node& screen) {
  constexpr struct {
    float aside, top, bottom;  // shares of the picture
  } kBoxes[] = {{0.04f, 0.17f, 0.78f}, {0.095f, 0.147f, 0.3f}, {0.07f, 0.68f, 0.82f}, {0.22f, 0.8f, 0.955f}};
  // The negative sides let the cloth run 60 units past the screen on the left and right, and at
  // the bottom it goes on 90 units behind the panel.
  Node& felt = screen.AddChild(
      "Felt", Stretch{.left = -60, .bottom = PanelHeight::Betting - 90, .right = -60, .top = 356});
  felt.Add<Image>("art/cards/blackjack-table").touchable = false;
  for (const auto& [aside, top, bottom] : kBoxes) {
    Node& box = felt.AddChild("Cloth", Stretch{});
    // The boxes are measured from the top of the picture, anchors from the bottom, hence the
    // subtraction from 1. The first box, 0.17 to 0.78 from the top, gets anchors from 0.22 to 0.83
    // in height and from 0.04 to 0.96 in width.
    box.SetAnchors({aside, 1 - bottom}, {1 - aside, 1 - top});
    box.Add<Panel>(0, Panel::Layers{{.fill = Color::Hex(0x196B47)}}).touchable = false;
  }
}

// What it is all about, as printed on the cloth: two cards that make 21.
void AddAim(Node& print) {
  constexpr float kAside = 46, kLean = 5;
  Node& hand = print.AddChild("Aim", Place::At(kOwnPlace, {}, {}));
  // The same scale and place as the player's own seat, so the printed cards match the size of the
  // real ones that come to lie there.
  hand.SetScale(kOwnScale);
  // The sign mirrors the second card: they lie 46 units to either side of the middle and lean 5 in
  // opposite directions. Only the right one, which is added last, bears the number.
  for (const float side : {-1.0f, 1.0f}) {
    Node& card = AddBody(
        hand, "Card", Place::Center({kAside * side, 0}, PlayingCard::kSize), 30, [](const Mood& mood) {
          return Panel::Layers{
              {.fill = {Mix(mood.raised, mood.light, 0.2f), Mix(mood.raised, mood.light, 0.1f)}},
              Bodies::Rim(mood.light, 0.75f, 0.45f, 4)};
        });
    card.SetRotation(-kLean * side);
    if (side > 0) Label(card, Place::Center({}, {210, 170}), "21", Type::Win.Sized(150).Toned(Tone::Light));
  }
}

// Seen while no cards lie there.
CanvasGroup& AddPrint(Node& table) {
  Node& print = table.AddChild("Print", Stretch{});
  Node& dealers =
      AddBody(print, "Place", Place{kDealersPlace, {}, PlayingCard::kSize}, 34,
              [](const Mood& mood) { return Panel::Layers{Bodies::Rim(mood.light, 0.4f, 0.4f, 4)}; });
  Label(dealers, Place::Center({}, {200, 60}), Localized("BLACKJACK.DEALER"), Type::Label.Sized(44));
  AddAim(print);
  // Halfway between the two places, at a height of about 0.5 of the room: 0.734 and 0.275 make
  // 1.009 together.
  Label(print, Place::At((kDealersPlace + kOwnPlace) * 0.5f, {0, 11}, {760, 60}), Localized("BLACKJACK.AIM"),
        Type::Label.Sized(44));
  // The group gathers the whole print, so that the table can show or hide it through one alpha
  // value.
  return print.Add<CanvasGroup>();
}

BlackjackMachine& AddTable(Node& screen) {
  Node& room = screen.AddChild("Room", Stretch{.bottom = PanelHeight::Betting, .top = kTopBar});
  Node& table = room.AddChild("Table", Stretch{});
  const Color cool = MoodOf(table).light;
  auto& cards = table.Add<BlackjackTable>();
  cards.print = AddPrint(table);
  cards.dealer = AddDealer(table, Place::TopRight({-126, -166}, {}), 140, -10, BuildFaceCard);
  cards.dealerSeat = AddSeat(table, "Dealer", {kDealersPlace, 1, 0}, cool);
  BlackjackSeat& left = AddSeat(table, "LeftPlayer", {{0.156f, 0.367f}, 0.7f, 1}, cool);
  BlackjackSeat& right = AddSeat(table, "RightPlayer", {{0.844f, 0.367f}, 0.7f, 1}, cool);
  BlackjackSeat& own = AddSeat(table, "Player", {kOwnPlace, kOwnScale, 2}, Color::Hex(0xE87626));
  cards.playerSeats = {own, left, right};
  // A second place for each neighbour, kept with the player's own seat. It has the same position
  // across, but lies higher, at 0.618 instead of 0.367, and is smaller, at a scale of 0.58 instead
  // of 0.7.
  for (BlackjackSeat* other : {&left, &right}) {
    own.neighbours.emplace_back(Moves(other->node(), {}, [](Node& mark) {
      mark.SetAnchors({mark.anchorMin().x, 0.618f}, {mark.anchorMax().x, 0.618f});
      mark.SetScale(0.58f);
    }));
  }
  auto& machine = table.Add<BlackjackMachine>();
  // The machine reaches its dealer and seats through this reference, so it has to be set before
  // Setup or ResetMachine is called.
  machine.table = cards;
  return machine;
}

// --- The panel

Button& AddLargeAction(Button& button, std::string_view icon, Tone tone, std::string_view note) {
  Node& face = LookOf(button).face();
  // The label's box is drawn in from above and below, which leaves room for the picture over it
  // and the note under it.
  LookOf(button).label->node().parent()->SetPlace(Stretch{.bottom = 72, .top = 108});
  Picture(face, Place::Top({0, -20}, {100, 100}), icon, tone);
  Label(face, Place::Bottom({0, 34}, {440, 44}), Localized(note), Type::Label.Sized(38).Toned(tone));
  return button;
}

void AddActions(BlackjackMenu& menu, BlackjackGameControlGroup& panel) {
  constexpr Vec2 kLarge{498, 276}, kSmall{498, 136};
  Node& actions = panel.node().AddChild("Actions", Stretch{});
  panel.actions = actions.Add<CanvasGroup>();
  // Besides hiding the buttons, an alpha of 0 is what the panel takes as the sign that they come
  // into view afresh and should slide in.
  panel.actions->alpha = 0;

  Node& row = actions.AddChild("Raise", Place::Bottom({0, 508}, {Spots::Width, kSmall.y}));
  row.Add<RowLayout>(Flow{.spacing = 20, .widths = Sizes::Fill});
  panel.doubleDownButton = Plain(row, {.size = kSmall},
                                 {.icon = "art/cards/i-double",
                                  .label = Localized("BLACKJACK.DOUBLE"),
                                  .below = Localized("BLACKJACK.DOUBLE_NOTE")});
  panel.splitButton = Plain(row, {.size = kSmall},
                            {.icon = "art/cards/i-split",
                             .label = Localized("BLACKJACK.SPLIT"),
                             .below = Localized("BLACKJACK.SPLIT_NOTE")});

  // The two large buttons are 498 wide with their middles 518 apart, which leaves a gap of 20
  // between them, the same as in the row of small ones. A change of kLarge has to go with a change
  // of the 259 on both sides.
  panel.standButton = AddLargeAction(
      Plain(actions, Place::Bottom({-259, 204}, kLarge), {.label = Localized("BLACKJACK.STAND"), .size = 92}),
      "art/cards/i-stand", Tone::Light, "BLACKJACK.STAND_NOTE");
  panel.hitButton = AddLargeAction(
      Primary(actions, Place::Bottom({259, 204}, kLarge), {.label = Localized("BLACKJACK.HIT"), .size = 92}),
      "art/cards/i-hit", Tone::WarmInk, "BLACKJACK.HIT_NOTE");
  panel.hitButton->onClick.Add(menu, &BlackjackMenu::OnHitClicked);
  panel.standButton->onClick.Add(menu, &BlackjackMenu::OnStandClicked);
  panel.doubleDownButton->onClick.Add(menu, &BlackjackMenu::OnDoubleDownClicked);
  panel.splitButton->onClick.Add(menu, &BlackjackMenu::OnSplitClicked);
}

void AddPanel(BlackjackMenu& menu) {
  auto& panel = ControlPanel<BlackjackGameControlGroup>(menu);
  panel.selectionController->relationship = SelectionRelationship::RiskDependentBoard;
  BetSlider(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/i-rows", Localized("BLACKJACK.PLAYERS"));
  KeepChoiceRoom(panel);
  Button& play = PlayButton(panel);
  LookOf(play).label->SetText(Localized("BLACKJACK.DEAL"));
  // Has to come before the states are listed, since it creates the actions node that the second
  // one refers to.
  AddActions(menu, panel);
  // The bet, the choices and the play button make up one state and the actions the other, so both
  // can use the same room in the panel.
  panel.controlStates.Add(ControlGroupState::Betting,
                          {panel.betController->node(), ChoiceRow(panel), play.node()});
  panel.controlStates.Add(ControlGroupState::InGame, {panel.actions->node()});
}

void BuildBlackjack(Node& screen) {
  auto& menu = screen.Add<BlackjackMenu>();
  StageLight& light = Backdrop(screen, {.at = {0.5f, 0.84f}, .radius = {800, 400}});  // above the table
  Dress(light.cool->node(), [&light](const Mood& mood) {
    light.cool->layers = {{.kind = Panel::Glow, .fill = Mix(mood.deep, mood.light, 0.05f), .additive = true}};
  });
  AddFelt(screen);
  AddLobby(menu);
  menu.machine = AddTable(screen);
  AddPanel(menu);
  ShortenLobbyColumn(menu, 2);  // the hand of another player comes below
  TutorialsOf(menu).Add<BlackjackPlayTutorial>();
  // The builder holds the menu by reference and must not run once the menu is gone.
  Templates::Get().RegisterOwn("Prefabs/Menu/Result",
                               [&menu](Node& popup) { BuildBlackjackResult(popup, menu); });
}

}  // namespace

// The screen builder is handed over as a function, so no node is created here.
Game BlackjackGame() {
  return {GameKind::Of<BlackjackModel>("game_machine_model", {TarvoApp::Blackjack}),
          Moods::Felt,
          BuildBlackjack,
          "Blackjack",
          {"art/cards/court-k"}};
}

}  // namespace gems

/*
 * Builds the Hi-Lo screen out of nodes and ties the menu, the control panel, the machine and the
 * history to each other. BuildHilo makes the panel before the guesses, the table and the history,
 * because those steps store what they build in it. Whatever stands differently between the rounds
 * than during one goes into the panel's movers, as a pair of poses. Once built, the menu drives
 * the machine, and the machine writes to the history and to the count of guesses left.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/cards/deck/CardLook.h"
#include "games/cards/hilo/HiloMenu.h"
#include "games/cards/hilo/HiloTutorials.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

// Used by the panel and by the bottom of the stage, which have to agree.
constexpr float kRoundPanelHeight = 436;
// As the panel takes 436 below, the middle of the stage is (436 - 336) / 2 = 50 above that of the
// screen.
constexpr float kHistoryEnd = 336;  // from the top of the screen

// Smaller before the round, when the panel is higher.
RectStater& MovesWithCard(Node& rect) {
  // The first pose is for betting, the second for the round. The card is 384 wide in the round,
  // and this scale makes it 300.
  return Moves(
      rect,
      [](Node& mark) {
        mark.SetAnchoredY(80);
        mark.SetScale(300.0f / 384);
      },
      [](Node& mark) { mark.SetAnchoredY(8); });
}

// The open card stands in light, in the shape of a cut gem.
Halos& AddLight(Node& table) {
  const Color light = MoodOf(table).light;
  Node& steps = table.AddChild("Steps", Stretch{});
  // One group fades all the rings together, whatever their own colours are.
  steps.Add<CanvasGroup>().alpha = 0.4f;
  Halos& halos = AddHalos(steps, Place::Center({}, {}), {680, 900, 1180}, Halos::Shape::Gem, light);
  Glow(table, Place::Center({}, {660, 800}), light.WithAlpha(0.35f));
  constexpr struct {
    Vec2 at;
    float size;
  } kSparks[] = {
      {{-210, 312}, 42}, {{212, 226}, 30}, {{-218, -278}, 26}, {{232, -302}, 36}, {{150, 342}, 22}};
  for (const auto& spark : kSparks) {
    Picture(table, Place::Center(spark.at, {spark.size, spark.size}), "art/spark").color.a = 0.9f;
  }
  return halos;
}

HiloMachine& AddCards(Node& table) {
  auto& machine = table.Add<HiloMachine>();
  machine.dealer = AddDealer(table, Place::Center({380, 388}, {}), 168, -9, BuildNumberCard);
  machine.dealPlace = table.AddChild("CardPlace", Place::Center({}, PlayingCard::kSize));
  // Cards take over the scale of this place when they land. 384 / 220 is about 1.75, which makes a
  // card 384 wide and about 538 high.
  machine.dealPlace->SetScale(384 / PlayingCard::kSize.x);
  return machine;
}

HiloGuessButton& AddGuess(Node& parent, float x, bool isHigher) {
  constexpr float kRadius = 56, kStep = 14;
  Node& node = parent.AddChild(isHigher ? "Higher" : "Lower", Place::Center({x, 0}, {296, 336}));
  Node& face = node.Add<ButtonLook>(ButtonLook::Kind::Plain, ButtonLook::Shape{kRadius, 12}).face();
  node.Add<Button>();
  // Inset by 14 on each side, with a radius smaller by the same 14, so the rounded corners of both
  // shapes run parallel.
  AddBody(face, "Step", Place::Center({}, node.Size() - Vec2{2 * kStep, 2 * kStep}), kRadius - kStep,
          [](const Mood& mood) {
            return Panel::Layers{
                {.fill = {Mix(mood.raised, mood.light, 0.1f), Mix(mood.raised, mood.light, 0.34f)}},
                Bodies::Rim(Color::White(), 0.08f, 0.5f)};
          });

  auto& guess = node.Add<HiloGuessButton>();
  constexpr Vec2 kSign{0, 68};
  Glow(face, Place::Center(kSign, {200, 172}), MoodOf(face).light.WithAlpha(0.55f));
  guess.arrow = Picture(face, Place::Center(kSign, {124, 124}), "art/cards/i-up").node();
  // The picture points up, so only the lower guess has to turn it.
  guess.arrow->SetRotation(isHigher ? 0 : 180);
  // It shares its spot with the arrow; Show leaves just one of the two active.
  guess.equals = AddEquals(face, 120);
  guess.equals->SetAnchoredPosition(kSign);
  guess.multiplierText = Label(face, Place::Center({0, -44}, {250, 90}), "",
                               Lettering{.size = 80, .tone = Tone::Value, .shadow = 5});
  guess.captionText = Label(face, Place::Center({0, -108}, {250, 46}), "", Lettering{.size = 36});
  return guess;
}

void AddPanel(HiloMenu& menu) {
  auto& panel = ControlPanel<HiloGameControlGroup>(menu);
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/i-rows", Localized("HILO.GUESSES"));
  Button& play = PlayButton(panel);
  // The label only holds the place until SetCollectAmount writes the real one.
  panel.takeButton = Primary(panel.node(), Spots::Play, {.label = "?", .size = 100});
  panel.takeButton->onClick.Add(menu, &HiloMenu::OnTakeClicked);
  // A group of its own lets SetListening stop the touches without the disabled look that
  // `interactable` brings.
  panel.take = panel.takeButton->node().Add<CanvasGroup>();
  panel.controlStates.Add(ControlGroupState::Betting,
                          {panel.betController->node(), ChoiceRow(panel), play.node()});
  panel.controlStates.Add(ControlGroupState::InGame, {panel.takeButton->node()});
  // Only the round has a pose of its own here; for betting the panel stays as it was built.
  panel.movers.emplace_back(Moves(panel.node(), {}, [](Node& mark) {
    mark.SetSizeDelta({0, kRoundPanelHeight});
  }));
}

void AddGuesses(HiloMenu& menu, Node& stage) {
  HiloGameControlGroup& panel = menu.ControlGroup();
  Node& guesses = stage.AddChild("Guesses", Place::Center({}, {1080, 336}));
  panel.guesses = guesses.Add<CanvasGroup>();
  // The inner edge of a button is 360 - 148 = 212 from the middle. The open card reaches 192 in
  // the round, which leaves 20 between them. Before it, at 0.75 and 300 / 384, the two are 159 and
  // 150.
  panel.lower = AddGuess(guesses, -360, false);
  panel.higher = AddGuess(guesses, 360, true);
  panel.lower->Get<Button>()->onClick.Add(menu, &HiloMenu::OnLowerClicked);
  panel.higher->Get<Button>()->onClick.Add(menu, &HiloMenu::OnHigherClicked);
  // As a child of the guesses it moves, scales and fades with them, and is deaf to touches
  // whenever they are.
  Button& skip = Video(guesses, Place::Center({0, -479}, {420, 110}), Localized("HILO.SKIP_CARD"));
  panel.skipButton = AddRewardedVideo(skip, AdPlaces::skip_card_rewarded);
  // They make room for the lobby's buttons before the round.
  panel.movers.emplace_back(Moves(
      guesses,
      [](Node& mark) {
        mark.SetAnchoredY(52);
        mark.SetScale(0.75f);
      },
      [](Node& mark) { mark.SetAnchoredY(-12); }));
}

Text& AddGuessesLeft(HiloGameControlGroup& panel, Node& stage) {
  Node& left = AddBody(stage, "GuessesLeft", Place::Center({}, {348, 84}), 42, Bodies::Card);
  panel.movers.emplace_back(Moves(
      left, [](Node& mark) { mark.SetAnchoredY(-222); }, [](Node& mark) { mark.SetAnchoredY(-368); }));
  return Label(left, Place::Center({}, {310, 70}), "", Lettering{.size = 46});
}

void BuildHilo(Node& screen) {
  auto& menu = screen.Add<HiloMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.53f}, .radius = {840, 860}});
  AddLobby(menu);

  // In the middle of what the history and the panel of a round leave.
  Node& stage = screen.AddChild("Stage", Stretch{.bottom = kRoundPanelHeight, .top = kHistoryEnd});
  Node& light = stage.AddChild("Light", Place::Center({}, {1080, 1080}));
  Halos& halos = AddLight(light);
  AddPanel(menu);
  HiloGameControlGroup& panel = menu.ControlGroup();
  AddGuesses(menu, stage);
  // Added after the guesses, so a card on its way from the deck passes over the buttons and not
  // behind them.
  Node& table = stage.AddChild("Table", Place::Center({}, {1080, 1080}));
  menu.machine = AddCards(table);
  menu.machine->dealer->onCardDealt.Add(halos, &Halos::Play);
  menu.machine->remainingCardsText = AddGuessesLeft(panel, stage);
  // Both get the same poses, so the card stays in the middle of its light.
  for (Node* moving : {&light, &table}) panel.movers.emplace_back(MovesWithCard(*moving));
  ShortenLobbyColumn(menu, 4);  // the guesses come below
  panel.historyController = AddHiloHistory(screen, Place::Top({64, -178}, {888, 158}));
  // The machine fills the strip and the panel marks it as lost, so both need the same one.
  menu.machine->history = panel.historyController;
  AddHiloTutorials(menu);
}

}  // namespace

Game HiloGame() {
  return {GameKind::Of<HiloModel>("hilo_model", {TarvoApp::Hilo}),
          Moods::Violet,
          BuildHilo,
          "Hi-Lo",
          {"art/cards/court-q"}};
}

}  // namespace gems

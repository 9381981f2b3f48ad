/*
 * Puts together the screen of a coin-tossing game and describes the game to the rest of the
 * program. BuildDravik adds the menu first, then the stage with the machine, the lobby, the panel
 * and the tutorials, and hands each the nodes it works with. The order matters: the progress bar
 * and the prize are given to a machine that must exist, and AddTutorials reads a button that
 * AddPanel has made. Taps on the calls and on the collect button go to the menu.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/board/dravik/DravikMainMenu.h"
#include "platform/canvas/RectMask.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ClickTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

constexpr Vec2 kStage{860, 1090};

DravikMachine& AddStage(Node& room) {
  // They hang at the sides: what is between them in the picture is empty, and left out.
  constexpr float kSide = 0.22f;
  // Each window shows 0.22 of the room, and the picture in it is 1 / 0.22, about 4.55 windows
  // wide, which is the room's full width again. The right one is anchored from -3.55 to 1, so both
  // sides show their own part of one undivided picture.
  for (const bool isLeft : {true, false}) {
    Node& window = room.AddChild("Curtain", Stretch{});
    window.SetAnchors({isLeft ? 0 : 1 - kSide, 0}, {isLeft ? kSide : 1, 1});
    window.Add<RectMask>();
    Node& curtains = window.AddChild("Picture", Stretch{});
    curtains.SetAnchors({isLeft ? 0 : 1 - 1 / kSide, 0}, {isLeft ? 1 / kSide : 1, 1});
    curtains.Add<Image>("art/skill/curtains").touchable = false;
  }

  // Beside the lobby's buttons.
  Node& stage = room.AddChild("StageRoom", Stretch{.left = 70}).AddChild("Stage", Place::Bottom({}, kStage));
  stage.Add<FitsRoom>().largest = 1.1f;
  Picture(stage, Place::Center({}, kStage), "art/skill/round-stage").touchable = false;
  auto& machine = stage.Add<DravikMachine>();
  // Added after the stage's picture and before the coins, so that it lights the floor beneath
  // them.
  machine.spotlight = stage.AddChild("Spotlight", Place::Bottom({0, 116}, {10, 10}));
  Glow(*machine.spotlight, Place::Center({}, {660, 140}), Color::Hex(0xE0480C, 0.9f));
  Glow(*machine.spotlight, Place::Center({}, {360, 72}), Warm::Deep.WithAlpha(0.8f));
  // Only a point to hang coins on: its own size of 10 by 10 doesn't limit them.
  machine.coinParent = stage.AddChild("Coins", Place::Top({0, -598}, {10, 10}));
  machine.coinTemplate = machine.coinParent->Build("Coin", BuildCoinView).Get<CoinView>();
  machine.coinTemplate->node().SetActive(false);
  machine.idleSound = Audio::Get().Clip("CoinLoop");
  machine.spinSound = Audio::Get().Clip("CoinSpin");
  return machine;
}

Button& AddCall(DravikGameControlGroup& panel, const Place& place, std::string_view face,
                std::string_view key) {
  Button& call = Plain(panel.guesses->node(), place, {.label = Localized(key), .size = 78});
  Node& body = LookOf(call).face();
  Node& label = *LookOf(call).label->node().parent();
  // The left side is kept for the coin's picture, and the word gets the rest.
  label.SetPlace(Stretch{.left = 200});
  Node& light = AddBody(body, "Called", {}, 48, [](const Mood&) {
    return Panel::Layers{Bodies::Shine(Warm::Ember, 0, 70, 8),
                         {.fill = {Color::Hex(0x7A2E0C), Color::Hex(0xC8591A)}},
                         Bodies::Rim(Warm::Light, 0.7f, 1, 5)};
  });
  light.SetPlace(Stretch{});
  // It was added last and would cover the word; with the word's index it slips in just beneath it.
  light.SetSiblingIndex(label.siblingIndex());
  panel.calls.push_back({call.node().GetOrAdd<CanvasGroup>(), light.Add<CanvasGroup>()});
  // No call has been made yet, so the light starts unseen.
  panel.calls.back().light->alpha = 0;
  Glow(body, Place::Left({0, 0}, {260, 240}), Color::Hex(0xE0480C, 0.55f));
  Picture(body, Place::Left({34, 0}, {192, 192}), face);
  return call;
}

void AddProspect(DravikGameControlGroup& panel, Node& round) {
  Node& well = Well(round, Spots::Play);
  Node& line = well.AddChild("Prospect", Stretch{});
  // The group holds the stake, the arrow and the best outcome, so that they fade as one.
  panel.prospect = line.Add<CanvasGroup>();
  panel.atStake = GemAmount(line, Place::Center({-260, 0}, {400, 110}), 0, Type::Bet.Sized(84));
  Picture(line, Place::Center({}, {72, 72}), "art/i-next", Tone::Light);
  panel.atBest =
      GemAmount(line, Place::Center({260, 0}, {400, 110}), 0, Type::Bet.Sized(84).Toned(Tone::Warm));
  // Hangs on the well and not on the line, so it can be read while the prospect is faded out.
  panel.loss = Label(well, Place::Center({}, {900, 140}), "", Type::Win.Sized(116).Toned(Tone::Lost));
}

void AddPanel(DravikMainMenu& menu) {
  auto& panel = ControlPanel<DravikGameControlGroup>(menu);
  BetRow(panel);
  RiskPicker(panel, "art/skill/coin-heads", Localized("DRAVIK.COINS"));
  BoardPicker(panel, "art/skill/i-toss", Localized("DRAVIK.TOSSES"));
  KeepChoiceRoom(panel);
  Button& play = PlayButton(panel);

  Node& round = panel.node().AddChild("Round", Stretch{});
  AddProspect(panel, round);
  // Must be set before AddCall, which builds its buttons inside this group.
  panel.guesses = round.Add<CanvasGroup>();
  // AddCall appends to panel.calls, so tails is entry 0 and heads entry 1, though heads stands on
  // the left. Swapping the two statements would swap the entries.
  panel.tailsButton =
      AddCall(panel, Place::Bottom({259, 400}, {498, 252}), "art/skill/coin-tails", "DRAVIK.TAILS");
  panel.headsButton =
      AddCall(panel, Place::Bottom({-259, 400}, {498, 252}), "art/skill/coin-heads", "DRAVIK.HEADS");
  // Takes the same spot as the prospect's well and, added later, lies above it.
  panel.collectButton =
      Primary(round, Spots::Play, {.label = Localized("COLLECT.PLAIN"), .amount = 0, .size = 88});
  // Each mover gets a mark 200 below the button's own place.
  for (const auto& call : {panel.headsButton, panel.tailsButton}) {  // from where Play was
    panel.movers.emplace_back(
        Moves(call->node(), [](Node& mark) { mark.SetAnchoredY(mark.anchoredPosition().y - 200); }));
  }
  panel.headsButton->onClick.Add(menu, &DravikMainMenu::OnHeadsClick);
  panel.tailsButton->onClick.Add(menu, &DravikMainMenu::OnTailsClick);
  panel.collectButton->onClick.Add(menu, &DravikMainMenu::OnCollectSelected);

  panel.controlStates.Add(ControlGroupState::Betting,
                          {panel.betController->node(), ChoiceRow(panel), play.node()});
  // One node is enough, as the prospect, both calls and the collect button are all inside it.
  panel.controlStates.Add(ControlGroupState::InGame, {round});
}

void AddTutorials(DravikMainMenu& menu) {
  auto& calls = TutorialsOf(menu).Add<ClickTutorial>(TutorialType::HeadOrTail);
  // Looked up when the tutorial asks, so the menu must outlive it.
  calls.findButtons = [&menu] {
    const DravikGameControlGroup& panel = menu.ControlGroup();
    return std::vector<Ref<Node>>{panel.headsButton->node(), panel.tailsButton->node()};
  };
  calls.words = [] { return Localized("DRAVIK.TUTORIAL_CALL"); };
  // Unlike the two functions above, this reads the button at once, so the panel has to be complete
  // by now.
  calls.wordsAt = WordsPlace{WordsPlace::Above, menu.ControlGroup().headsButton->node()};
}

void BuildDravik(Node& screen) {
  auto& menu = screen.Add<DravikMainMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.6f}, .radius = {820, 820}});
  // The room ends where the betting panel begins, and 150 below the top.
  menu.machine = AddStage(screen.AddChild("Room", Stretch{.bottom = PanelHeight::Betting, .top = 150}));
  // The bar and the prize belong to the screen and not to the room, so they keep their places
  // however the stage is fitted.
  menu.machine->progressBar = AddStepBar(screen, Place::TopLeft({166, -212}, {784, 28}));
  Node& prize = AddBody(screen, "Prize", Place::Top({35, -182}, {270, 92}), 46, Bodies::Well);
  menu.machine->prize =
      Label(prize, Place::Center({}, {240, 80}), "", Type::Value.Sized(60).Toned(Tone::Warm));
  AddLobby(menu);
  AddPanel(menu);
  AddTutorials(menu);
}

}  // namespace

Game DravikGame() {
  // BuildDravik is handed over, not called: asking for the game builds no screen.
  return {GameKind::Of<DravikModel>("dravik_model", {TarvoApp::Dravik}),
          Moods::Plum,
          BuildDravik,
          "Dravik",
          {"art/skill/coin-heads"}};
}

}  // namespace gems

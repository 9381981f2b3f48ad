/*
 * Builds the screen of the dice game: a stage with the stone above, a panel with two sides and a
 * number picker below. AddStage creates the machine and hands it to the menu, and its helpers fill
 * in the texts, states and sounds that the machine works with. AddPanel ties taps on the two sides
 * to the menu. Both parts share the panel's height, so that the stage takes just the room that is
 * left, and both use the same two colours for under and over.
 */
#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "games/Games.h"
#include "games/tables/dice/DiceMenu.h"
#include "games/tables/dice/DicePlayTutorial.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/Screen.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

// AddStage keeps this much free at the bottom; a change moves and resizes the stage too.
constexpr float kPanelHeight = 944;
constexpr float kStoneSize = 628;
constexpr Color kUnder = Color::Hex(0x3FA9F5), kOver = Color::Hex(0xFF8A3D);

// --- The panel

// The same writing stands on both looks of a side.
struct SideLook {
  // References only: the nodes own both, and the struct is needed just while a side is put
  // together.
  ButtonLook& look;
  Text& multiplier;
};
SideLook AddSideLook(Node& node, ButtonLook::Kind kind, DiceSide side, const std::string& name) {
  const bool isWarm = kind == ButtonLook::Kind::Primary, isUnder = side == DiceSide::Under;
  auto& look = node.Add<ButtonLook>(kind, ButtonLook::Shape{.radius = 56, .lip = 13});
  const Color color = isUnder ? kUnder : kOver;
  // Only the plain look carries the side's own colour, as glow and arrow. On the warm one
  // everything is in the ink that goes with it.
  if (!isWarm) Glow(look.face(), Place::Top({0, 10}, {240, 200}), color.WithAlpha(0.4f));
  Image& arrow = Picture(look.face(), Place::Top({0, -40}, {120, 120}), "art/cards/i-up", Tone::WarmInk);
  if (!isWarm) arrow.color = color;
  // Both sides use the one picture of an arrow up; half a turn makes it point down.
  if (isUnder) arrow.node().SetRotation(180);
  look.label = Label(look.face(), Place::Top({0, -170}, {290, 96}), name,
                     Lettering{.size = 76, .tone = isWarm ? Tone::WarmInk : Tone::Ink});
  // The multiplier starts empty and is written later through DiceSideButton::multiplierTexts.
  return {look, Label(look.face(), Place::Top({0, -256}, {290, 84}), "",
                      Lettering{.size = 66, .tone = isWarm ? Tone::WarmInk : Tone::Warm})};
}

DiceSideButton& AddSide(Node& parent, const Place& place, DiceSide side, std::string_view key) {
  const std::string name = Localized(key);
  Node& node = parent.AddChild("Side", Centered(place));
  auto& button = node.Add<DiceSideButton>();
  button.group = node.Add<CanvasGroup>();

  const Place all = Place::Center({}, place.size);
  Node& idle = node.AddChild(name, all);
  const SideLook plain = AddSideLook(idle, ButtonLook::Kind::Plain, side, name);
  // Only the idle look gets a Button, so a side that is already chosen has nothing to click.
  button.button = idle.Add<Button>();

  Node& chosen = node.AddChild("Chosen", all);
  const SideLook warm = AddSideLook(chosen, ButtonLook::Kind::Primary, side, name);
  // Without a Button of its own nothing else here sets its state, so it is put into the pressed
  // one once.
  warm.look.ShowState(ControlState::Pressed, true);

  // Both looks are listed because either may be on view; a text left out would show an old value
  // after a change of state.
  button.multiplierTexts = {plain.multiplier, warm.multiplier};
  button.states.Add(SideButtonState::Inactive, {idle});
  // Inactive and Active share one node, so the states alone do not tell them apart.
  button.states.Add(SideButtonState::Active, {idle});
  button.states.Add(SideButtonState::Selected, {chosen});
  return button;
}

void AddPanel(DiceMenu& menu) {
  auto& panel = ControlPanel<DiceGameControlGroup>(menu, kPanelHeight);
  Node& play = panel.node().AddChild("Play", Place::Bottom({0, 522}, {Spots::Width, 390}));
  panel.under = AddSide(play, Place::TopLeft({}, {330, 376}), DiceSide::Under, "DICE.UNDER");
  panel.over = AddSide(play, Place::TopRight({}, {330, 376}), DiceSide::Over, "DICE.OVER");
  panel.under->button->onClick.Add(menu, &DiceMenu::OnUnderClick);
  panel.over->button->onClick.Add(menu, &DiceMenu::OnOverClick);

  // Stands between the two sides: 330 + 316 + 330 take 976 of the row.
  panel.numberPicker = AddPicker(play, Place::Center({}, {316, 390}));
  panel.numberPicker->pickSound = Audio::Get().Clip("TickSoft");
  // The group sits on the picker's parent, so it covers whatever else hangs there as well.
  panel.pickerGroup = panel.numberPicker->node().parent()->Add<CanvasGroup>();

  BetRow(panel, Place::Bottom({0, 364}, {Spots::Width, 124}));
  ChoiceRow(panel, Place::Bottom({0, 228}, {Spots::Width, 112}));
  BoardPicker(panel, "art/i-target", Localized("DICE.NUMBERS"));

  // This panel adds no play button of its own; the button of the under side is handed over in that
  // role, with a spinner in the row of the sides.
  PlaysWith(panel, *panel.under->button, Spinner(play, Place::Top({0, 130}, {80, 80})));
}

// --- The stone

// As wide as what stands in it. A dark ring keeps it apart from the stone.
Node& AddResult(Node& badge, Panel::Layers (*body)(const Mood&)) {
  Node& face = badge.AddChild("Result", Place::Center({}, {242, 94}));
  Dress(face, Panel::kPill, [body](const Mood& mood) {
    Panel::Layers layers = body(mood);
    // Put in front of the list, the ring is drawn first and lies below the body. The negative
    // inset lets it stand out by 7 on each side: a height of 94 becomes 108.
    layers.insert(layers.begin(), {.fill = mood.abyss, .inset = Stretch::All(-7)});
    return layers;
  });
  face.Add<RowLayout>(Flow{.spacing = 12, .padding = {26, 0, 30, 0}, .widths = Sizes::Fit});
  // The width of 242 is only a start; the row's content decides it from here on.
  face.Add<ContentSize>(Fits::Width);
  return face;
}

void AddResults(DiceMachine& machine, Node& stage) {
  Node& badge = stage.AddChild("Badge", Place::Center({0, -322}, {}));
  machine.resultBadge = AddFeast(badge);
  Node& won = AddResult(badge, Bodies::WarmPill);
  machine.wonText =
      GemAmount(won, Place::Center({}, {420, 86}), 0, Type::Value.Sized(70).Toned(Tone::WarmInk));
  machine.wonText->before = "+";
  Node& missed = AddResult(badge, Bodies::Card);
  Picture(missed, {.size = {66, 66}}, "art/i-close", Tone::Dim);
  machine.lostText = Label(missed, {.size = {130, 86}}, "", Lettering{.size = 66, .tone = Tone::Dim});
  // Both results lie on the same spot of the badge, and the state picks the one to show.
  machine.rollResultState.Add(RollResult::Win, {won});
  machine.rollResultState.Add(RollResult::Lose, {missed});
}

DiceStone& AddStone(DiceMachine& machine, Node& stage) {
  auto& stone = stage.Add<DiceStone>();
  stone.landSound = Audio::Get().Clip("Thud");
  const Mood& mood = MoodOf(stage);
  Picture(stage, Place::Center({}, {944, 1145}), "art/cards/steps", Tone::Light).color.a = 0.13f;
  // Hangs on the stage and not on the flying node, so it stays on the ground when the stone leaves
  // it.
  Node& ground = AddBody(stage, "Shadow", Place::Center({0, -300}, {600, 120}), 0, [](const Mood& night) {
    return Panel::Layers{{.kind = Panel::Glow, .fill = night.abyss.WithAlpha(0.9f)}};
  });
  stone.shadow = ground.Get<Panel>();

  Node& flying = stage.AddChild("Stone", Place::Center({}, {kStoneSize, kStoneSize}));
  stone.flying = flying;
  stone.stone = Picture(flying, Place::Center({}, {kStoneSize, kStoneSize}), "art/cards/stone");
  stone.won = stone.stone->node().AddChild("Won", Stretch{}).Add<Image>("art/cards/stone-won");
  // Lies over the whole stone, and even at alpha 0 it could otherwise take the touches.
  stone.won->touchable = false;
  stone.won->color.a = 0;

  // A child of the flying node, so it moves with the stone. Added after the pictures, it is drawn
  // above them, the won one included.
  Text& number = Label(flying, Place::Center({}, {310, 290}), "", Type::Win.Sized(248));
  number.paint.shadow = {0, -9};
  number.paint.shadowColor = mood.abyss.WithAlpha(0.9f);
  machine.rolledNumberText = number;
  return stone;
}

void AddStage(DiceMenu& menu) {
  // In the middle of what the panel leaves, and larger where that is more.
  constexpr float kTopBar = 120;
  Node& room = menu.node().AddChild("Room", Stretch{.bottom = kPanelHeight, .top = kTopBar});
  // The size is what the reference screen leaves between bar and panel: a height of 1920 would
  // give 1920 - 944 - 120 = 856.
  Node& stage =
      room.AddChild("Stage", Place::Center({}, {900, Screen::kReference.y - kPanelHeight - kTopBar}));
  // At most a width of 900 * 1.2 = 1080.
  stage.Add<FitsRoom>().largest = 1.2f;
  auto& machine = stage.Add<DiceMachine>();
  // The machine has to exist before AddStone and AddResults, which write into it.
  menu.machine = machine;
  machine.stone = AddStone(machine, stage);
  machine.rollSound = Audio::Get().Clip("TickLight");
  // The same colours as on the arrows of the panel, so that a roll and the side it belongs to
  // match.
  machine.underRollColor = kUnder;
  machine.overRollColor = kOver;

  Node& tag = AddBody(stage, "Picked", Place::Center({340, -264}, {168, 84}), 42, Bodies::Card);
  Picture(tag, Place::Left({16, 0}, {56, 56}), "art/i-target", Tone::Light);
  machine.selectedNumberText = Label(tag, Place::Right({-12, 0}, {88, 70}), "", Type::Value.Sized(54));

  AddResults(machine, stage);
}

void BuildDice(Node& screen) {
  auto& menu = screen.Add<DiceMenu>();
  menu.light = Backdrop(screen, {.at = {0.5f, 0.7f}, .radius = {820, 820}, .strength = 0.2f});
  AddLobby(menu);
  AddStage(menu);
  AddPanel(menu);
  // Comes last, as the tutorial is given the menu with its stage and panel already built.
  TutorialsOf(menu).Add<DicePlayTutorial>(menu);
}

}  // namespace

Game DiceGame() {
  return {GameKind::Of<DiceModel>("game_machine_model", {TarvoApp::Dice}),
          Moods::Night,
          BuildDice,
          "Dice",
          {"art/cards/stone"}};
}

}  // namespace gems

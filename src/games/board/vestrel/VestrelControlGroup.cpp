/*
 * Builds and updates what the player uses and reads in a run: lane buttons and Take, the
 * countdown, and the board of multipliers over the path. Lanes are numbered from 0 at the left and
 * index both laneButtons and laneSigns, so the Add functions must fill these in that order. Views
 * hold ready-made looks for their states, and a new state switches between them instead of
 * building anew. Clicks go the other way, from the buttons to the menu.
 */
#include "games/board/vestrel/VestrelControlGroup.h"

#include "frame/controls/ControlPanel.h"
#include "games/board/vestrel/VestrelMenu.h"
#include "platform/data/Format.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

std::string Written(float multiplier) { return Format("X{0:0.#}", multiplier); }

}  // namespace

// ---------------------------------------------------------------- the panel

void LaneButtonView::SetState(LaneButtonState state) {
  buttonState.Set(state);
  // Unselected and Disabled share the plain look, so the fade to 0.4 is what tells them apart.
  Tween::Fade(group, state == LaneButtonState::Disabled ? 0.4f : 1.0f, 0.14s);
}

void LaneButtonView::SetMultiplier(float multiplier) {
  // Both looks are written, since either may be shown next.
  for (const auto& text : multiplierTexts) text->SetText(Written(multiplier));
}

void VestrelControlGroup::ShowRound(bool isLaneAwaited, int64_t collectAmount) {
  // One flag governs all the lane buttons at once, as they are children of the round.
  round->blocksTouches = isLaneAwaited;
  // While a lane is awaited but the amount is 0, a lane can be chosen and Take cannot.
  takeButton->interactable = isLaneAwaited && collectAmount > 0;
  std::string amount;
  if (collectAmount > 0) amount = LocalizationUtils::Gems(collectAmount);
  LookOf(*takeButton).label->SetText(Localized("MINE.TAKE", amount));
}

void VestrelControlGroup::ShowChosenLane(std::optional<int> lane) {
  for (int i = 0; i < std::ssize(laneButtons); ++i) {
    // Without a lane all are Unselected. With lane 1, button 1 is Selected, and 0 and 2 are
    // Disabled.
    laneButtons[i]->SetState(!lane        ? LaneButtonState::Unselected
                             : i == *lane ? LaneButtonState::Selected
                                          : LaneButtonState::Disabled);
  }
  // The boulders roll for a moment only, and it must be seen at once that nothing can be taken meanwhile.
  if (lane) LookOf(*takeButton).ShowState(ControlState::Disabled, true);
}

void VestrelControlGroup::ShowLost() {
  for (const auto& lane : laneButtons) lane->SetState(LaneButtonState::Disabled);
  // With 0 the label is written without an amount and Take is off.
  ShowRound(false, 0);
}

namespace {

LaneButtonView& AddLaneButton(Node& parent, int lane) {
  constexpr Vec2 kSize{296, 236};
  // Lanes 0 to 2 lie at -310, 0 and 310, the same spacing as TempleWay::kLane, and at 296 wide
  // they leave 14 between them.
  Node& node = parent.AddChild("Lane", Place::Bottom({static_cast<float>(lane - 1) * 310, 408}, kSize));
  auto& view = node.Add<LaneButtonView>();
  view.group = node.Add<CanvasGroup>();
  const auto addLook = [&](ButtonLook::Kind kind) -> Node& {
    Node& side = node.AddChild(Format("Lane{0}", lane + 1), Place::Center({}, kSize));
    const bool isWarm = kind == ButtonLook::Kind::Primary;
    auto& look = side.Add<ButtonLook>(kind, ButtonLook::Shape{.radius = 56, .lip = 12});
    Image& arrow = Picture(look.face(), Place::Top({0, -26}, {90, 90}), "art/i-next",
                           isWarm ? Tone::WarmInk : Tone::Light);
    arrow.node().SetRotation(90);
    view.multiplierTexts.emplace_back(
        Label(look.face(), Place::Bottom({0, 30}, {270, 100}), "",
              Lettering{.size = 84, .tone = isWarm ? Tone::WarmInk : Tone::Ink}));
    // No Button drives this look, so its pressed state is set once here.
    if (isWarm) look.ShowState(ControlState::Pressed, true);
    return side;
  };
  Node& plain = addLook(ButtonLook::Kind::Plain);
  // Just the plain look carries a Button, so the chosen lane has none to click while its warm look
  // is shown.
  view.button = plain.Add<Button>();
  view.buttonState.Add(LaneButtonState::Unselected, {plain});
  view.buttonState.Add(LaneButtonState::Disabled, {plain});
  view.buttonState.Add(LaneButtonState::Selected, {addLook(ButtonLook::Kind::Primary)});
  return view;
}

}  // namespace

void AddVestrelPanel(VestrelMenu& menu) {
  auto& panel = ControlPanel<VestrelControlGroup>(menu);
  BetRow(panel);
  RiskPicker(panel);
  KeepChoiceRoom(panel);
  Button& play = PlayButton(panel);

  Node& round = panel.node().AddChild("Round", Stretch{});
  panel.round = round.Add<CanvasGroup>();
  for (int lane = 0; lane < 3; ++lane) {
    LaneButtonView& view = AddLaneButton(round, lane);
    // The lane is captured by value, because the loop variable is gone by the time of a click.
    view.button->onClick.Add(menu, [&menu, lane] { menu.OnLaneButtonClicked(lane); });
    panel.laneButtons.emplace_back(view);
  }
  panel.takeButton = Primary(round, Spots::Play, {.label = "?", .size = 84});
  panel.takeButton->onClick.Add(menu, &VestrelMenu::OnCollectButtonClicked);
  // Take lies in Play's place, so the two must not be shown together; each belongs to a different
  // state.
  panel.controlStates.Add(ControlGroupState::Betting,
                          {panel.betController->node(), ChoiceRow(panel), play.node()});
  panel.controlStates.Add(ControlGroupState::InGame, {round});
}

// ---------------------------------------------------------------- the countdown

void LaneSelectionCountdownView::Show(int secondsLeft) {
  node().SetActive(true);
  // 4 and more are green, 3 and 2 orange, 1 and below red.
  backgroundStates.Set(secondsLeft >= 4   ? CountdownState::Green
                       : secondsLeft >= 2 ? CountdownState::Orange
                                          : CountdownState::Red);
  secondsText->SetText(std::to_string(secondsLeft));
  // Ends a punch that is still running, so that the new one starts from the text's full size and
  // not from a scale in between.
  CompleteTweens(secondsText->node());
  Tween::PunchScale(secondsText->node(), 0.25f, 0.2s, {.vibrato = 1, .elasticity = 0});
}

LaneSelectionCountdownView& AddCountdown(Node& scene, const Place& place) {
  using State = LaneSelectionCountdownView::CountdownState;
  Node& node = scene.AddChild("Countdown", place);
  auto& view = node.Add<LaneSelectionCountdownView>();
  constexpr struct {
    State state;
    uint32_t dark, bright;
  } kLooks[] = {{State::Green, 0x4FA52E, 0xA8E05A},
                {State::Orange, 0xFF9F2E, 0xFFC870},
                {State::Red, 0xD8402A, 0xFF8A5C}};
  // The three rings share one place and are added before the text, which therefore lies on top.
  for (const auto& [state, dark, bright] : kLooks) {
    Node& ring =
        AddBody(node, "Ring", Place::Center({}, {196, 196}), Panel::kPill,
                [top = Color::Hex(dark), bottom = Color::Hex(bright)](const Mood&) {
                  return Panel::Layers{{.fill = {top, bottom}},
                                       Bodies::Rim(Color::Hex(0xFFE9C0), 1, 1, 5),
                                       {.fill = Color::Hex(0x241505, 0.85f), .inset = Stretch::All(20)}};
                });
    view.backgroundStates.Add(state, {ring});
  }
  view.secondsText = Label(node, Place::Center({}, {150, 160}), "", Type::Win.Sized(140));
  Label(node, Place::Top({0, 70}, {500, 60}), Localized("VESTREL.PICK_A_LANE"),
        Type::Row.Toned(Tone::Value).Outlined(6));
  node.SetActive(false);
  return view;
}

// ---------------------------------------------------------------- the signs

void MultiplierBoard::Show() { Tween::MoveY(boardRect, 0, 0.5s, Ease::OutBack); }
void MultiplierBoard::Hide() { Tween::MoveY(boardRect, kOffset, 0.5s, Ease::InBack); }

void MultiplierBoard::SetLaneMultiplierText(int lane, float multiplier) {
  laneSigns.at(lane).multiplierText->SetText(Written(multiplier));
}

void MultiplierBoard::SelectLaneSign(std::optional<int> lane) {
  for (int i = 0; i < std::ssize(laneSigns); ++i) {
    const Sign& sign = laneSigns[i];
    // An empty optional equals no index, so without a lane all lights go out.
    sign.light->SetActive(lane == i);
    SetTone(*sign.multiplierText, lane == i ? Tone::WarmInk : Tone::Ink);
  }
}

MultiplierBoard& AddMultiplierBoard(Node& screen) {
  Node& place = screen.AddChild("Signs", Place::Top({0, -168}, {748, 136}));
  auto& board = place.Add<MultiplierBoard>();
  // Starts 365 up, the same as kOffset, so the board begins where Hide would leave it.
  Node& rect = AddBody(place, "Board", Place::Center({0, 365}, {748, 136}), 44, Bodies::Card);
  board.boardRect = rect;
  for (int lane = 0; lane < 3; ++lane) {
    const Place at = Place::Center({static_cast<float>(lane - 1) * 240, 0}, {232, 102});
    AddBody(rect, "Sign", at, 32, Bodies::Well);
    // Added between well and label, the light covers the one and lies beneath the other.
    Node& light = AddBody(rect, "Light", at, 32, Bodies::WarmPill);
    board.laneSigns.push_back({Label(rect, at, "", Lettering{.size = 62}), light});
  }
  board.SelectLaneSign({});
  return board;
}

}  // namespace gems

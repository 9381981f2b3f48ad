/*
 * Assembles the nodes of a climb screen and connects them to the menu and the multiplier
 * controller. Each state of the play button is a cover laid over its face, kept in the panel under
 * the state's number. The machine must have its multiplier before AddClimbPanel runs, so
 * AddClimbNumber comes first. From then on every update of the multiplier reaches ShowWorth, which
 * writes the payout on the button.
 */
#include "games/drop/climb/ClimbScreen.h"

#include "frame/controls/ControlPanel.h"
#include "frame/lobby/Lobby.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

using ButtonState = VontraGameControlGroup::ButtonState;

// Another writing on the play button, on a ground of its own. It sinks with the button's face, but stays
// readable while the button can't be pressed.
Text& AddButtonState(VontraGameControlGroup& panel, ButtonState state, std::string_view text,
                     float size = 100) {
  Node& cover = LookOf(*panel.playButton).face().parent()->AddChild("State", Stretch::All(14));
  const bool isBright = state == ButtonState::Payout;
  Dress(cover, 48, [isBright](const Mood& mood) {
    if (!isBright) return Panel::Layers{{.fill = mood.body}};
    return Panel::Layers{{.fill = {Color::Hex(0xFFA238), Color::Hex(0xFFD27E)}},
                         Bodies::Rim(Color::Hex(0xFFF6DC), 0.15f, 0.9f)};
  }).touchable = false;
  const Tone tone = isBright ? Tone::WarmInk : state == ButtonState::Hold ? Tone::Warm : Tone::Dim;
  Text& label = Label(cover, Place::Center({}, {900, 130}), text, Lettering{.size = size, .tone = tone});
  auto& group = cover.Add<CanvasGroup>();
  // Invisible until the panel shows this state.
  group.alpha = 0;
  // The state's value is the index, so the array needs a slot for each state added here.
  panel.buttonStateImages[static_cast<size_t>(state)] = group;
  return label;
}

}  // namespace

VontraGameControlGroup& AddClimbPanel(ClimbMenu& menu, std::string_view cashOut, std::string_view lost) {
  auto& panel = ControlPanel<VontraGameControlGroup>(menu);
  panel.selectionController->relationship = SelectionRelationship::BoardDependentRisk;
  BetRow(panel);
  RiskPicker(panel);
  BoardPicker(panel, "art/flight/i-top", Localized("FLIGHT.RANGE"));
  PlayButton(panel);
  Text& word = AddButtonState(panel, ButtonState::Payout, cashOut, 82);
  // The word moves up to leave room for the amount, which sits 38 below the middle of the same
  // cover.
  word.node().SetAnchoredY(32);
  // The parent of the word is the Payout cover, so the amount appears and disappears with it.
  menu.worth = GemAmount(*word.node().parent(), Place::Center({0, -38}, {900, 80}), 0,
                         Lettering{.size = 66, .tone = Tone::WarmInk});
  menu.worth->text->style.evenDigits = true;  // it counts up, and would tremble
  menu.Machine().multiplier->onMultiplierUpdated.Add(menu, &ClimbMenu::ShowWorth);
  // Starts empty: a cash-out writes what was reached, such as x2.50, before it switches the button
  // to Hold.
  panel.holdText = AddButtonState(panel, ButtonState::Hold, "");
  AddButtonState(panel, ButtonState::FlyAway, lost);
  KeepInRound(menu);
  return panel;
}

MultiplierController& AddClimbNumber(Node& screen, PhaseController& phases) {
  Panel& glow = Glow(screen, Place::Top({0, -170}, {860, 380}), Warm::Deep);
  Node& node = screen.AddChild("Number", Place::Center({}, {900, 220}));
  node.SetAnchors({0.5f, 1}, {0.5f, 1});
  // Hung from the top edge, its middle level with that of the glow: 170 + 380 / 2 = 360.
  node.SetAnchoredPosition({0, -361});
  auto& multiplier = node.Add<MultiplierController>();
  // OnCreate uses the phases, the glow and both labels, so they must be set before it runs.
  multiplier.phases = phases;
  multiplier.glow = glow;
  multiplier.number = Label(node, Place::Center({}, {860, 240}), "", Type::Counter.Sized(214));
  // Show sets the horizontal place of both labels, as the width of the digits changes.
  multiplier.times = Label(node, Place::Center({0, -30}, {100, 130}), "", Type::Counter.Sized(112));
  multiplier.flewAwayColor = MoodOf(screen).dim;
  return multiplier;
}

// CashOut and EndRound use the earning without a check, so a screen has to add it before the first
// round.
void AddEarning(ClimbMenu& menu, Vec2 at, float size) {
  menu.earning = GemAmount(menu.node(), Place::Top(at, {600, size + 4}), 0,
                           Type::Bet.Sized(size).Toned(Tone::Warm).Outlined(5));
  menu.earning->before = "+";
  // A cash-out turns it on, and EndRound turns it off once the result covers the stage.
  menu.earning->node().SetActive(false);
}

Node& AddClimbGround(Node& area, std::string_view picture, float height, float top, bool isBuiltOn) {
  // What is higher than `top` hangs below the area: a height of 300 with a top of 200 starts at
  // -100.
  Node& ground = area.AddChild("Ground", Place::Bottom({0, top - height}, {0, height}));
  ground.SetAnchors({0, 0}, {1, 0});
  if (!isBuiltOn) {
    Image& whole = Picture(ground, Place::Center({}, {}), picture);
    whole.preserveAspect = false;
    whole.node().SetPlace(Stretch{});
    return ground;
  }
  constexpr float kWidth = 1080;
  // A started tile counts as a whole one: a width of 2500 would take 2500 / 1080 = 2.3, so three.
  // Every second one is flipped, so that the same edge of the picture meets itself at each seam.
  for (int i = 0; i < kGroundWidth / kWidth; ++i) {
    Picture(ground, Place::BottomLeft({kWidth * static_cast<float>(i), 0}, {kWidth, height}), picture).flipX =
        i % 2 == 1;
  }
  return ground;
}

}  // namespace gems

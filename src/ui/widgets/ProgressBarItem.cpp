/*
 * Fills and builds one step of a progress bar. The builder lays out a body for each state and
 * registers it with the state switches; after that, SetItem writes the texts and passes the state
 * on to SetState, which picks the body and tints everything drawn on it. The coin's result is set
 * separately, once it is known.
 */
#include "ui/widgets/ProgressBarItem.h"

#include "platform/data/Format.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Lettering.h"

namespace gems {

void ProgressBarItem::SetItem(int index, float multiplier, ProgressState state) {
  indexText->SetText(std::to_string(index));
  multiplierText->SetText(Format("x{0:0.00}", multiplier));
  SetState(state);
  // Clears the coin of an earlier use, so a result has to be set after this call, not before.
  SetCoinResult(CoinResultState::None);
}

void ProgressBarItem::SetState(ProgressState state) {
  itemState.Set(state);
  const bool isCurrent = state == ProgressState::Current;
  // Both sides are tinted, whichever is shown, so the result may be set before or after the state.
  for (const auto& side : sides)
    side->color = state == ProgressState::Passed ? Color::White() : Color::Hex(0x6A4C60);
  SetTone(*indexText, isCurrent ? Tone::Abyss : Tone::Dim);
  SetTone(*multiplierText, isCurrent ? Tone::Ink : state == ProgressState::Passed ? Tone::Warm : Tone::Dim);
}

void BuildProgressBarItem(Node& node) {
  constexpr Place kDisc = Place::Center({}, {80, 80});
  // Layers go from back to front: a dark disc, the fill 5 units inside it, and a rim on the edge
  // of that fill.
  const auto disc = [](Color top, Color bottom, const Mood& mood) {
    return Panel::Layers{{.fill = mood.abyss},
                         {.fill = {top, bottom}, .inset = Stretch::All(5)},
                         {.kind = Panel::Rim,
                          .fill = {mood.light.WithAlpha(0.25f), mood.light.WithAlpha(0.85f)},
                          .inset = Stretch::All(5)}};
  };
  node.SetPlace(Place::Center({}, {160, 80}));
  auto& item = node.Add<ProgressBarItem>();

  // The look keeps its own copy of `disc`, which is a local of this function.
  Node& waiting = AddBody(node, "NotPassed", kDisc, Panel::kPill,
                          [disc](const Mood& mood) { return disc(mood.body, mood.raised, mood); });
  Node& current = AddBody(node, "Current", kDisc, Panel::kPill, [disc](const Mood& mood) {
    Panel::Layers layers =
        disc(Mix(mood.light, mood.deep, 0.15f), Mix(mood.light, Color::White(), 0.45f), mood);
    // The shine goes in front of the list and so lies behind the dark disc.
    layers.insert(layers.begin(), Bodies::Shine(mood.light.WithAlpha(0.5f), 0, 30, 0));
    return layers;
  });
  // A plain parent holds glow and disc, so that one state switches both; the glow is added first
  // to lie behind.
  Node& passed = node.AddChild("Passed", kDisc);
  Glow(passed, Place::Center({}, {148, 148}), Warm::Ember.WithAlpha(0.7f));
  AddBody(passed, "Disc", kDisc, Panel::kPill, Bodies::WarmPill);
  item.itemState.Add(ProgressState::NotPassed, {waiting});
  item.itemState.Add(ProgressState::Current, {current});
  item.itemState.Add(ProgressState::Passed, {passed});

  item.indexText = Label(node, kDisc, "1", Type::Row.Sized(44));
  item.sides = {Picture(node, kDisc, "art/skill/coin-heads"), Picture(node, kDisc, "art/skill/coin-tails")};
  // Index 0 is heads and 1 is tails, in the order in which `sides` was filled just above.
  item.coinResultState.Add(ProgressBarItem::CoinResultState::Head, {item.sides[0]->node()});
  item.coinResultState.Add(ProgressBarItem::CoinResultState::Tail, {item.sides[1]->node()});

  item.multiplierText = Label(node, {}, "1.00", Type::Row.Sized(42));
  // Below the disc: with a node 80 high, the text starts 8 under its lower edge and ends 64 under
  // it, which leaves 56 for the line.
  item.multiplierText->node().SetPlace(Stretch{.left = 6, .bottom = -64, .right = 6, .top = 88});
}

}  // namespace gems

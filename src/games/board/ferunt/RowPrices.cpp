/*
 * Shows beside the tower what each row pays and how far the climb has come. AddRowPrices builds
 * the column with one hidden template, Create clones it as often as needed and writes the
 * multipliers, and Reach gives every price a state from the number of climbed rows. Reach has
 * nothing to show before Create, which can be called again for another tower.
 */
#include "games/board/ferunt/RowPrices.h"

#include "platform/canvas/Layout.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {

void RowPrice::Show(State state) {
  // In the order of State, whose value is the index.
  constexpr Tone kTones[] = {Tone::Dim, Tone::Ink, Tone::WarmInk, Tone::Warm};
  SetTone(*multiplier, kTones[static_cast<size_t>(state)]);
  SetTone(*arrow, state == State::Reached || state == State::Passed ? Tone::Warm : Tone::Dim);
  Tween::Fade(passed, state == State::Passed ? 1 : 0, 0.25s);
  Tween::Fade(reached, state == State::Reached ? 1 : 0, 0.25s);
}

void RowPrices::Create(const std::vector<float>& multipliers, Vec2 priceSize) {
  // Prices are kept and reused: after 10 rows, a tower of 6 hides the last 4.
  while (_prices.size() < multipliers.size())
    _prices.push_back(Clone(priceTemplate->node())->Get<RowPrice>());
  for (size_t row = 0; row < _prices.size(); ++row) {
    const bool isUsed = row < multipliers.size();
    _prices[row]->node().SetActive(isUsed);
    if (!isUsed) continue;
    _prices[row]->node().SetSize(priceSize);
    _prices[row]->multiplier->SetText(Format("x{0:0.##}", multipliers[row]));
    _prices[row]->arrow->node().SetActive(row + 1 < multipliers.size());
  }
  Reach(0);
}

// After Reach(3), rows 0 and 1 are Passed, 2 is Reached, 3 is Next and the rest are Ahead. At the
// full count no visible row is Next.
void RowPrices::Reach(int rowCount) {
  for (int row = 0; row < std::ssize(_prices); ++row) {
    RowPrice& price = *_prices[row];
    if (row > rowCount) {
      price.Show(RowPrice::State::Ahead);
    } else if (row == rowCount) {
      price.Show(RowPrice::State::Next);
    } else {
      price.Show(row == rowCount - 1 ? RowPrice::State::Reached : RowPrice::State::Passed);
    }
  }
}

// --- How it looks

namespace {

void BuildPrice(Node& node) {
  auto& price = node.Add<RowPrice>();
  price.passed =
      AddBody(node, "Passed", Place::Center({}, {0, 64}), Panel::kPill, Bodies::WarmRim).Get<Panel>();
  price.reached = AddBody(node, "Reached", Place::Center({}, {0, 68}), Panel::kPill, [](const Mood& mood) {
                    Panel::Layers layers = Bodies::WarmPill(mood);
                    layers.insert(layers.begin(), Bodies::Shine(Warm::Deep.WithAlpha(0.9f), 0, 40, 6));
                    return layers;
                  }).Get<Panel>();
  // Transparent from the start, as Show only fades them from whatever alpha they have.
  price.passed->color.a = price.reached->color.a = 0;
  // The stretched anchors set below turn widths into differences: in a price 150 wide the text
  // gets 130 and the pills 150.
  price.multiplier = Label(node, Place::Center({}, {-20, 60}), "", Type::Row.Sized(42));
  for (Node* part : {&price.passed->node(), &price.reached->node(), &price.multiplier->node()})
    part->SetAnchors({0, 0.5f}, {1, 0.5f});  // as wide as the price
  price.arrow = Picture(node, Place{{0.5f, 1}, {0, 6}, {34, 34}}, "art/i-next", Tone::Dim);
  price.arrow->node().SetRotation(90);
}

}  // namespace

RowPrices& AddRowPrices(Node& tower, const Stretch& place, float spacing) {
  Node& column = tower.AddChild("Prices", place);
  column.Add<ColumnLayout>(Flow{.spacing = spacing, .align = {0, 0}, .reversed = true});
  auto& prices = column.Add<RowPrices>();
  prices.priceTemplate = column.Build("Price", BuildPrice).Get<RowPrice>();
  prices.priceTemplate->node().SetActive(false);
  return prices;
}

}  // namespace gems

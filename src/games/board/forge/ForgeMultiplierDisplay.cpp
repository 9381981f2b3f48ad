/*
 * Shows the multipliers of a road as a scrolling row and marks how far the blows have come. Setup
 * takes one pooled item for each multiplier and lets Arrange fit gaps and width to the screen.
 * Progress then moves the mark on by one item a call, and Lose takes the marks away. They share
 * _items and _earnedIndex, so Setup has to come first, and again before a new round.
 */
#include "games/board/forge/ForgeMultiplierDisplay.h"

#include <algorithm>
#include <cmath>

#include "foundation/layout/RectTransformUtils.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kItem{152, 84};
constexpr float kLeastGap = 24;  // with it six fill the narrowest screen
constexpr int kPassedInView = 2;
constexpr int kFirstCopies = 10, kMostCopies = 150;

}  // namespace

void ForgeMultiplierItem::Setup(float multiplier) {
  for (const auto& text : multiplierTexts) text->SetText(Format("x{0:0.##}", multiplier));
  itemState.Set(ForgeMultiplierState::Upcoming);
}

void ForgeMultiplierDisplay::Setup(const std::vector<float>& multipliers) {
  // Made on the first Setup, because scrollRect and itemTemplate are filled in only after the
  // component is added.
  if (!_pool)
    _pool = ObjectPool<ForgeMultiplierItem>(itemTemplate, *scrollRect->content, kFirstCopies, kMostCopies);
  _pool.ResetPool();
  _items.clear();
  _earnedIndex = -1;
  for (const float multiplier : multipliers) {
    ForgeMultiplierItem& item = *_items.emplace_back(_pool.GetObject());
    item.Setup(multiplier);
    // A reused item may stand anywhere among its siblings. Moved to the end one by one, they
    // follow the order of the multipliers.
    item.node().SetAsLastSibling();
  }
  Arrange();
}

// As many as there is room for fill the screen from edge to edge, and none is cut.
void ForgeMultiplierDisplay::Arrange() {
  // OnRectChanged can come before the first Setup, and ScrollTo needs at least one item.
  if (_items.empty()) return;
  const float room = scrollRect->node().Width();
  // There is one gap more than items, for both edges. A room of 1280 gives (1280 - 24) / 176 =
  // 7.1, so 7 items, and the gap grows to (1280 - 7 * 152) / 8 = 27.
  const float inView = std::max(1.0f, std::floor((room - kLeastGap) / (kItem.x + kLeastGap)));
  _gap = (room - inView * kItem.x) / (inView + 1);
  scrollRect->content->Get<RowLayout>()->spacing = _gap;
  const float length = (kItem.x + _gap) * static_cast<float>(_items.size()) + _gap;
  scrollRect->content->SetSize({std::max(length, room), kItem.y});
  RefreshLayout(scrollRect->node());
  ScrollTo(_earnedIndex, {});
}

void ForgeMultiplierDisplay::Progress() {
  if (_earnedIndex >= 0) _items[_earnedIndex]->itemState.Set(ForgeMultiplierState::Passed);
  ++_earnedIndex;
  // One call more than there are items throws here.
  ForgeMultiplierItem& earned = *_items.at(_earnedIndex);
  earned.itemState.Set(ForgeMultiplierState::Current);
  ScrollTo(_earnedIndex, 0.35s);  // before it is smaller for a moment
  Tween::Scale(earned.node(), 1, 0.3s, Ease::OutBack).From(0.7f);
}

void ForgeMultiplierDisplay::Lose() {
  // _earnedIndex keeps its value until Setup puts it back to -1.
  for (const auto& item : _items) item->itemState.Set(ForgeMultiplierState::Upcoming);
}

void ForgeMultiplierDisplay::ScrollTo(int index, Seconds time) {
  // With index 5 the row starts at item 3, so 3 and 4 stay in view before it. From -1 to 2 it
  // starts at item 0.
  const auto first = static_cast<size_t>(std::max(0, index - kPassedInView));
  RectTransformUtils::ScrollToItem(
      *scrollRect, _items.at(first)->node(),
      {.offset = _gap, .duration = time, .direction = ScrollDirection::Horizontal});
}

// --- The template

namespace {

void BuildItem(Node& node) {
  node.SetSize(kItem);
  auto& item = node.Add<ForgeMultiplierItem>();
  const auto addLook = [&](ForgeMultiplierState state, const Stretch& place, const Lettering& type,
                           auto body) {
    Node& look = AddBody(node, "Look", {}, 48, body);
    look.SetPlace(place);
    // Every look has its own text, which is why Setup writes the number into all of them.
    item.multiplierTexts.emplace_back(Label(look, Place::Center({}, kItem - Vec2{24, 20}), "", type));
    item.itemState.Add(state, {look});
  };
  addLook(ForgeMultiplierState::Upcoming, {}, Lettering{.size = 52}, Bodies::Card);
  addLook(ForgeMultiplierState::Passed, {}, Lettering{.size = 52}, [](const Mood&) {
    return Panel::Layers{{.fill = {Color::Hex(0xB04E18), Color::Hex(0xE07828)}},
                         Bodies::Rim(Color::Hex(0xFFE3A6), 0.2f, 0.5f)};
  });
  addLook(ForgeMultiplierState::Current, Stretch::All(-8), Lettering{.size = 66, .tone = Tone::WarmInk},
          [](const Mood& mood) {
            Panel::Layers layers = Bodies::WarmPill(mood);
            // The first layer lies lowest, so the shine comes out behind the pill.
            layers.insert(layers.begin(), Bodies::Shine(Warm::Deep, 6, 60, 6));
            return layers;
          });
}

}  // namespace

ForgeMultiplierDisplay& AddForgeMultipliers(Node& screen, float bottom) {
  Node& node = screen.AddChild("Multipliers", Place::Bottom({0, bottom}, {0, 112}));
  node.SetAnchors({0, 0}, {1, 0});
  auto& display = node.Add<ForgeMultiplierDisplay>();
  node.Add<TouchArea>();
  auto& view = node.Add<ScrollView>();
  view.horizontal = true;
  view.vertical = false;
  view.content = node.AddChild("Content", Place::Left({}, {}));
  view.content->Add<RowLayout>();
  display.scrollRect = view;
  display.itemTemplate = view.content->Build("Multiplier", BuildItem).Get<ForgeMultiplierItem>();
  display.itemTemplate->node().SetActive(false);
  return display;
}

}  // namespace gems

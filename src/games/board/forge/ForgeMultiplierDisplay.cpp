#include "games/board/forge/ForgeMultiplierDisplay.h"

#include <algorithm>

#include "foundation/layout/RectTransformUtils.h"
#include "platform/canvas/RectMask.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kItem{152, 84};
constexpr float kGap = 24;  // so that six fill the screen from edge to edge
constexpr int kPassedInView = 2;
constexpr int kFirstCopies = 10, kMostCopies = 150;

}  // namespace

void ForgeMultiplierItem::Setup(float multiplier) {
  for (const auto& text : multiplierTexts) text->SetText(Format("x{0:0.##}", multiplier));
  itemState.Set(ForgeMultiplierState::Upcoming);
}

void ForgeMultiplierDisplay::Setup(const std::vector<float>& multipliers) {
  if (!_pool)
    _pool = ObjectPool<ForgeMultiplierItem>(itemTemplate, *scrollRect->content, kFirstCopies, kMostCopies);
  _pool.ResetPool();
  _items.clear();
  _earnedIndex = -1;
  for (const float multiplier : multipliers) {
    ForgeMultiplierItem& item = *_items.emplace_back(_pool.GetObject());
    item.Setup(multiplier);
    item.node().SetAsLastSibling();
  }
  const float length = (kItem.x + kGap) * static_cast<float>(_items.size()) + kGap;
  scrollRect->content->SetSize({std::max(length, scrollRect->node().Width()), kItem.y});
  RefreshLayout(scrollRect->node());
  ScrollTo(0, {});
}

void ForgeMultiplierDisplay::Progress() {
  if (_earnedIndex >= 0) _items[_earnedIndex]->itemState.Set(ForgeMultiplierState::Passed);
  ++_earnedIndex;
  ForgeMultiplierItem& earned = *_items.at(_earnedIndex);
  earned.itemState.Set(ForgeMultiplierState::Current);
  ScrollTo(_earnedIndex, 0.35s);  // before it is smaller for a moment
  Tween::Scale(earned.node(), 1, 0.3s, Ease::OutBack).From(0.7f);
}

void ForgeMultiplierDisplay::Lose() {
  for (const auto& item : _items) item->itemState.Set(ForgeMultiplierState::Upcoming);
}

void ForgeMultiplierDisplay::ScrollTo(int index, Seconds time) {
  const auto first = static_cast<size_t>(std::max(0, index - kPassedInView));
  RectTransformUtils::ScrollToItem(
      *scrollRect, _items.at(first)->node(),
      {.offset = kGap, .duration = time, .direction = ScrollDirection::Horizontal});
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
            layers.insert(layers.begin(), Bodies::Shine(Warm::Deep, 6, 60, 6));
            return layers;
          });
}

}  // namespace

ForgeMultiplierDisplay& AddForgeMultipliers(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Multipliers", place);
  auto& display = node.Add<ForgeMultiplierDisplay>();
  node.Add<TouchArea>();
  node.Add<RectMask>(Stretch{.bottom = -60, .top = -60});  // wide screens would show parts of others
  auto& view = node.Add<ScrollView>();
  view.horizontal = true;
  view.vertical = false;
  view.content = node.AddChild("Content", Place::Left({}, {}));
  view.content->Add<RowLayout>(Flow{.spacing = kGap});
  display.scrollRect = view;
  display.itemTemplate = view.content->Build("Multiplier", BuildItem).Get<ForgeMultiplierItem>();
  display.itemTemplate->node().SetActive(false);
  return display;
}

}  // namespace gems

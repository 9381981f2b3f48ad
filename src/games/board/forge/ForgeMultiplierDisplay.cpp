#include "games/board/forge/ForgeMultiplierDisplay.h"

#include "foundation/layout/RectTransformUtils.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kItem{170, 96};
constexpr float kGap = 16;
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
  RefreshLayout(scrollRect->node());
  Center(0, {});
}

void ForgeMultiplierDisplay::Progress() {
  if (_earnedIndex >= 0)
    _items[static_cast<size_t>(_earnedIndex)]->itemState.Set(ForgeMultiplierState::Passed);
  ++_earnedIndex;
  ForgeMultiplierItem& earned = *_items.at(static_cast<size_t>(_earnedIndex));
  earned.itemState.Set(ForgeMultiplierState::Current);
  Tween::Scale(earned.node(), 1, 0.3s, Ease::OutBack).From(0.7f);
  Center(_earnedIndex, 0.35s);
}

void ForgeMultiplierDisplay::Lose() {
  for (const auto& item : _items) item->itemState.Set(ForgeMultiplierState::Upcoming);
}

void ForgeMultiplierDisplay::Center(int index, Seconds time) {
  const float offset = (scrollRect->node().Width() - kItem.x) / 2;
  RectTransformUtils::ScrollToItem(
      *scrollRect, _items.at(static_cast<size_t>(index))->node(),
      {.offset = offset, .duration = time, .direction = ScrollDirection::Horizontal});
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
  auto& view = node.Add<ScrollView>();
  view.horizontal = true;
  view.vertical = false;
  view.content = node.AddChild("Content", Place::Left({}, {0, place.size.y}));
  const float side = (place.size.x - kItem.x) / 2;  // so that the first and the last one reach the middle
  view.content->Add<RowLayout>(Flow{.spacing = kGap, .padding = {side, 0, side, 0}});
  view.content->Add<ContentSize>(Fits::Width);
  display.scrollRect = view;
  display.itemTemplate = view.content->Build("Multiplier", BuildItem).Get<ForgeMultiplierItem>();
  display.itemTemplate->node().SetActive(false);
  return display;
}

}  // namespace gems

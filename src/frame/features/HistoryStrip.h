#pragma once

#include <map>

#include "foundation/layout/RectTransformUtils.h"
#include "foundation/pooling/ObjectPool.h"
#include "platform/base/Log.h"

namespace gems {

// A row with an item for each step that a round can reach. The one that was reached last is marked and comes
// into the middle; those before it count as passed.
//
// An item has MarkAchieved, with whatever TryNext is told about the step, MarkSkipped and ResetItem.
template <typename Item>
class HistoryStrip : public Component {
 public:
  Ref<Item> itemTemplate;
  Ref<ScrollView> scrollView;

  const Ref<Item>& lastAchievedItem() const { return _lastAchieved; }

  // A step without an item changes nothing.
  template <typename... How>
  void TryNext(int step, const How&... how) {
    const auto found = _items.find(step);
    if (found == _items.end()) return LogError("No item found for {0} hit", step);
    if (_lastAchieved) _lastAchieved->MarkSkipped();
    _lastAchieved = found->second;
    _lastAchieved->MarkAchieved(how...);

    RefreshLayout(*scrollView->content);
    const Node& item = _lastAchieved->node();
    const float beside = (scrollView->viewport().Width() - item.Width()) / 2;
    RectTransformUtils::ScrollToItem(
        *scrollView, item, {.offset = beside, .duration = kScroll, .direction = ScrollDirection::Horizontal});
  }

  // Nothing is reached yet.
  void ResetItems() {
    _lastAchieved = nullptr;
    for (const auto& [step, item] : _items) item->ResetItem();
    Tween::ScrollX(scrollView, 0, kScroll);
  }

 protected:
  void RemoveItems() {
    if (!_pool) _pool = ObjectPool<Item>(itemTemplate, *scrollView->content, 2, 225);
    _pool.ResetPool();
    _items.clear();
  }
  Item& AddItem(int step) {
    Item& item = *_pool.GetObject();
    _items[step] = item;
    return item;
  }

 private:
  static constexpr Seconds kScroll = 0.5s;

  ObjectPool<Item> _pool;
  std::map<int, Ref<Item>> _items;  // by step
  Ref<Item> _lastAchieved;
};

}  // namespace gems

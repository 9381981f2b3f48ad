/*
 * Matches a set of pooled buttons to the options on each Setup, once the base has taken the
 * options over.
 */
#include "frame/selection/ButtonGroupSelector.h"

namespace gems {

void ButtonGroupSelector::Setup(Options options) {
  BaseSelector::Setup(std::move(options));
  if (!_pool) _pool = ObjectPool(itemTemplate, *itemContainer, 3, 50);
  while (std::ssize(_items) < ItemCount()) _items.emplace_back(_pool.GetObject());
  // With five buttons and three options, the last two are switched off and leave the list.
  for (; std::ssize(_items) > ItemCount(); _items.pop_back()) _items.back()->node().SetActive(false);

  for (int i = 0; i < ItemCount(); ++i) {
    SelectionItem& item = *_items[i];
    item.Setup(*this, i, Description(i));
    item.SetState(StateOfOption(i, SelectedIndex(), LastUnlockedIndex()));
  }
}

}  // namespace gems

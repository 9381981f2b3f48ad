#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "frame/selection/SelectionItem.h"

namespace gems {

// One button for each option.
class ButtonGroupSelector : public BaseSelector {
 public:
  Ref<SelectionItem> itemTemplate;
  Ref<Node> itemContainer;

  // In the order of the options.
  const std::vector<Ref<SelectionItem>>& items() const { return _items; }

  void Setup(Options options) override;

 private:
  ObjectPool<SelectionItem> _pool;
  std::vector<Ref<SelectionItem>> _items;
};

}  // namespace gems

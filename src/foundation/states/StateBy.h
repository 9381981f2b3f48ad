#pragma once

#include <utility>
#include <vector>

#include "platform/objects/Node.h"

namespace gems {

// What is shown in one state.
template <typename State>
struct ItemsBy {
  State state;
  std::vector<Ref<Node>> items;

  void Set(bool isActive) const {
    for (const auto& item : items) {
      if (item) item->SetActive(isActive);
    }
  }
};

// Shows what belongs to the present state and hides what belongs to the others. A node may belong to several.
//
//   StateBy<StoreState> menuState;
//   menuState.Add(StoreState::Ready, {list, buyButton});
//   menuState.Set(StoreState::Ready);
//
// Until the first Set everything stays as it was built.
template <typename State>
class StateBy {
 public:
  void Add(State state, std::vector<Ref<Node>> items) { _groups.push_back({state, std::move(items)}); }

  State state() const { return _state; }
  void Set(State state) {
    _state = state;
    // Hiding comes first, for what belongs to both.
    for (const auto& group : _groups) {
      if (group.state != state) group.Set(false);
    }
    for (const auto& group : _groups) {
      if (group.state == state) group.Set(true);
    }
  }
  void HideAll() {
    for (const auto& group : _groups) group.Set(false);
  }

  // In the order in which they were added.
  const std::vector<ItemsBy<State>>& groups() const { return _groups; }

 private:
  std::vector<ItemsBy<State>> _groups;
  State _state{};
};

}  // namespace gems

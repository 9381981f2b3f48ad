#pragma once

#include <memory>
#include <vector>

#include "platform/base/Current.h"

namespace gems {

// Things of which one exists per running app and which nobody creates by name: a cache, a registry, the event
// bus. `AppLocal<Registry>()` makes it at first use; it goes with the app, so that a restarted one (and the
// next test) begins afresh. Plain statics would carry over.
class AppLocals : public Current<AppLocals> {
 public:
  ~AppLocals() {
    while (!_made.empty()) _made.pop_back();  // the youngest first: it may use older ones
  }

  template <typename T>
  T& Of() {
    static const size_t slot = _slots++;
    if (slot >= _bySlot.size()) _bySlot.resize(slot + 1);
    if (!_bySlot[slot]) {
      auto made = std::make_shared<T>();
      _bySlot[slot] = made.get();
      _made.push_back(std::move(made));
    }
    return *static_cast<T*>(_bySlot[slot]);
  }

 private:
  static inline size_t _slots = 0;
  std::vector<void*> _bySlot;
  std::vector<std::shared_ptr<void>> _made;
};

template <typename T>
T& AppLocal() {
  return AppLocals::Get().Of<T>();
}

}  // namespace gems

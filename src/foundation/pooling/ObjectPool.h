#pragma once

#include <algorithm>
#include <functional>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/base/Log.h"
#include "platform/objects/Component.h"

namespace gems {

// What a pool copies, and how often: `initialSize` times at once, so that play makes none until more are
// needed.
template <typename T>
struct PoolItem {
  Ref<T> item;
  Ref<Node> parent;
  int initialSize = 0;
  int maxSize = 0;
};

// Copies of templates for many short-lived things. Whoever is done with a copy switches its node off; that
// gives it back. The pool never places or resets one.
template <typename T>
class ObjectPool {
 public:
  ObjectPool() = default;
  // With all copies in use it hands out the oldest again, or none without `reuseFromHead`.
  explicit ObjectPool(const std::vector<PoolItem<T>>& items, bool reuseFromHead = true)
      : _reuseFromHead(reuseFromHead) {
    for (const auto& item : items) {
      Stock& stock = _stocks.emplace_back(Stock{item});
      for (int i = 0; i < item.initialSize; ++i) stock.AddCopy();
    }
  }
  ObjectPool(const Ref<T>& item, Node& parent, int initialSize, int maxSize, bool reuseFromHead = true)
      : ObjectPool({PoolItem<T>{item, parent, initialSize, maxSize}}, reuseFromHead) {}

  explicit operator bool() const { return !_stocks.empty(); }

  // Active, and to be set up by the caller. None when no template is a `Requested`.
  template <typename Requested = T>
  Requested* GetObject() {
    Stock* stock = StockOf<Requested>();
    T* object = stock ? HandOut(*stock) : nullptr;
    if (stock && !object)
      LogWarning("There are no available objects of type {}!", TypeName(typeid(Requested)));
    return dynamic_cast<Requested*>(object);
  }

  // In the order in which they were handed out first.
  std::vector<T*> GetActiveObjects() const {
    std::vector<T*> active;
    for (const Stock& stock : _stocks) {
      for (const auto& copy : stock.copies) {
        if (IsActive(copy)) active.push_back(copy.get());
      }
    }
    return active;
  }
  bool AnyActive() const {
    return std::ranges::any_of(
        _stocks, [](const Stock& stock) { return std::ranges::any_of(stock.copies, IsActive); });
  }

  // Takes everything back; `onReset` sees each copy before it is switched off.
  void ResetPool(const std::function<void(T&)>& onReset = {}) {
    for (const Stock& stock : _stocks) {
      for (const auto& copy : std::vector(stock.copies)) {
        if (IsActive(copy) && onReset) onReset(*copy);
        if (copy) copy->node().SetActive(false);
      }
    }
  }
  // Back to the initial sizes, whatever is still in use.
  void Shrink() {
    for (Stock& stock : _stocks) stock.ShrinkTo(stock.item.initialSize);
  }
  void RemoveAll() {
    for (Stock& stock : std::exchange(_stocks, {})) stock.ShrinkTo(0);
  }

 private:
  struct Stock {
    PoolItem<T> item;
    std::vector<Ref<T>> copies;  // one that is handed out again moves to the end

    void AddCopy() {
      const BuildScope asleep;  // it must not wake before it is wanted
      Node& copy = *Clone(item.item->node(), item.parent.get());
      copy.SetActive(false);
      copies.push_back(copy.Get<T>());
    }
    void ShrinkTo(int size) {
      while (std::ssize(copies) > size) {
        const Ref<T> last = std::move(copies.back());
        copies.pop_back();
        if (last) last->node().Destroy();
      }
    }
  };

  static bool IsActive(const Ref<T>& copy) { return copy && copy->node().active(); }

  // The template of exactly that type goes before those derived from it.
  template <typename Requested>
  Stock* StockOf() {
    Stock* derived = nullptr;
    for (Stock& stock : _stocks) {
      T& item = *stock.item.item;
      if (typeid(item) == typeid(Requested)) return &stock;
      if (!derived && dynamic_cast<Requested*>(&item)) derived = &stock;
    }
    return derived;
  }

  T* HandOut(Stock& stock) {
    auto& copies = stock.copies;
    std::erase(copies, nullptr);  // destroyed with a parent that they were moved to
    auto next = std::ranges::find_if_not(copies, IsActive);
    if (next == copies.end() && std::ssize(copies) < stock.item.maxSize) {
      stock.AddCopy();
      next = copies.end() - 1;
    }
    if (next == copies.end()) {
      if (!_reuseFromHead || copies.empty()) return nullptr;
      std::ranges::rotate(copies, copies.begin() + 1);
      next = copies.end() - 1;
    }
    T* object = next->get();
    object->node().SetActive(true);  // may ask for another one
    return object;
  }

  std::vector<Stock> _stocks;
  bool _reuseFromHead = true;
};

}  // namespace gems

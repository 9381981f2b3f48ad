#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <typeindex>
#include <vector>

#include "platform/objects/Object.h"

namespace gems {

// Who wants to hear of something: called in the order of listening, each known by its object and method, and
// dropped when that object is destroyed. The list may change while it is being called: a listener added
// meanwhile does not hear this call, one removed or destroyed meanwhile is no longer called, one removed and
// added again keeps its turn.
template <typename... Args>
class Delegate {
 public:
  template <typename Owner, typename Base>
  void Add(Owner& owner, void (Base::*method)(Args...)) {
    Listen(owner, KeyOf(method), [&owner, method](Args... args) { (owner.*method)(args...); });
  }
  // For listeners that want to know less than they are told.
  template <typename Owner, typename Base>
  requires(sizeof...(Args) > 0) void Add(Owner& owner, void (Base::*method)()) {
    Listen(owner, KeyOf(method), [&owner, method](Args...) { (owner.*method)(); });
  }
  // Ahead of all others.
  template <typename Owner, typename Base>
  void AddFirst(Owner& owner, void (Base::*method)(Args...)) {
    Listen(
        owner, KeyOf(method), [&owner, method](Args... args) { (owner.*method)(args...); }, true);
  }
  // Dropped with its owner; can only be removed with all others of that owner.
  template <typename Owner, typename F>
  requires std::is_invocable_v<F&, Args...>
  void Add(Owner& owner, F function) { Listen(owner, {}, std::move(function)); }

  // Takes back the latest of equal ones.
  template <typename Owner, typename Method>
  void Remove(Owner& owner, Method method) {
    RemoveLast([object = detail::AsObject(&owner), key = KeyOf(method)](const Listener& listener) {
      return listener.owner.get() == object && listener.key == key;
    });
  }
  template <typename Owner>
  void RemoveAll(Owner& owner) {
    const Object* object = detail::AsObject(&owner);
    while (RemoveLast([object](const Listener& listener) { return listener.owner.get() == object; })) {
    }
  }
  void Clear() {
    if (!_listeners) return;
    for (auto& listener : *_listeners) listener->removed = true;
    _listeners = nullptr;
  }

  template <typename Owner, typename Method>
  bool Has(Owner& owner, Method method) const {
    if (!_listeners) return false;
    for (auto& listener : *_listeners) {
      if (listener->owner.get() == detail::AsObject(&owner) && listener->key == KeyOf(method)) return true;
    }
    return false;
  }
  bool empty() const {
    if (!_listeners) return true;
    for (auto& listener : *_listeners) {
      if (listener->owner) return false;
    }
    return true;
  }

  void operator()(Args... args) const {
    const auto listeners = _listeners;  // stays as it is: changes make a new list
    if (!listeners) return;
    const KeepAll keep;
    const Calling calling(*this, listeners.get());
    for (const auto& listener : *listeners) {
      if (listener->removed || !listener->owner) continue;
      Guarded(typeid(*listener->owner.get()), " (listener)", [&] { listener->call(args...); });
    }
  }

 private:
  // Size and bytes of a member pointer; with its type they tell two methods apart.
  struct Key {
    std::type_index type = typeid(void);
    std::array<unsigned char, 2 * sizeof(void*)> bytes{};
    bool operator==(const Key&) const = default;
  };
  struct Listener {
    Ref<const Object> owner;
    Key key;
    std::function<void(Args...)> call;
    bool removed = false;
  };
  using List = std::vector<std::shared_ptr<Listener>>;

  template <typename Method>
  static Key KeyOf(Method method) {
    Key key{.type = typeid(Method)};
    static_assert(sizeof(method) <= sizeof(key.bytes));
    std::memcpy(key.bytes.data(), &method, sizeof(method));
    return key;
  }

  // The lists that are being called at this moment, the innermost first.
  struct Calling {
    Calling(const Delegate& delegate, const List* list)
        : delegate(delegate), list(list), outer(delegate._calling) {
      delegate._calling = this;
    }
    ~Calling() { delegate._calling = outer; }
    const Delegate& delegate;
    const List* list;
    const Calling* outer;
  };

  template <typename Owner, typename F>
  void Listen(Owner& owner, Key key, F&& call, bool first = false) {
    auto changed = std::make_shared<List>();
    if (_listeners) {
      for (auto& listener : *_listeners) {
        if (listener->owner) changed->push_back(listener);
      }
    }
    auto added = std::make_shared<Listener>(
        Listener{Ref<const Object>(detail::AsObject(&owner)), key, std::forward<F>(call)});
    for (auto* calling = _calling; calling; calling = calling->outer) {
      for (auto& listener : *calling->list) {
        if (!listener->removed || listener->key != key || key == Key{} || !(listener->owner == added->owner))
          continue;
        listener->removed = false;
        added = listener;
      }
    }
    changed->insert(first ? changed->begin() : changed->end(), std::move(added));
    _listeners = std::move(changed);
  }

  template <typename Matches>
  bool RemoveLast(Matches matches) {
    if (!_listeners) return false;
    for (size_t i = _listeners->size(); i-- > 0;) {
      if (!matches(*(*_listeners)[i])) continue;
      (*_listeners)[i]->removed = true;
      auto changed = std::make_shared<List>(*_listeners);
      changed->erase(changed->begin() + static_cast<std::ptrdiff_t>(i));
      _listeners = std::move(changed);
      return true;
    }
    return false;
  }

  std::shared_ptr<const List> _listeners;
  mutable const Calling* _calling = nullptr;
};

}  // namespace gems

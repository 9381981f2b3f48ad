#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <typeindex>
#include <vector>

#include "platform/objects/Object.h"

namespace gems {

class Listening;

namespace detail {

// What is the same for all events. Kept out of the template, which every event and every listener compiles
// anew.
class ListenerList {
 public:
  void Clear();
  bool empty() const;

 protected:
  // Size and bytes of a member pointer; with its type they tell two methods apart.
  struct Key {
    std::type_index type = typeid(void);
    std::array<unsigned char, 2 * sizeof(void*)> bytes{};
    bool operator==(const Key&) const = default;
  };
  struct Listener {
    Ref<const Object> owner;
    Key key;
    bool removed = false;

    Listener(const Object* owner, const Key& key) : owner(owner), key(key) {}
    virtual ~Listener() = default;
  };
  using List = std::vector<std::shared_ptr<Listener>>;

  // The lists that are being called at this moment, the innermost first.
  struct Calling {
    explicit Calling(const ListenerList& all);
    ~Calling();
    bool IsWanted(size_t listener) const { return !(*list)[listener]->removed && (*list)[listener]->owner; }

    const ListenerList& all;
    const std::shared_ptr<const List> list;  // stays as it is: changes make a new list
    const Calling* outer;
    const KeepAll keep;
  };

  template <typename Method>
  static Key KeyOf(Method method) {
    Key key{.type = typeid(Method)};
    static_assert(sizeof(method) <= sizeof(key.bytes));
    std::memcpy(key.bytes.data(), &method, sizeof(method));
    return key;
  }

  Listening Insert(std::shared_ptr<Listener> added, bool first);
  // The latest of that owner, with that key if there is one. False when there is none.
  bool RemoveLast(const Object* owner, const Key* key);
  bool Has(const Object* owner, const Key& key) const;

 private:
  friend class gems::Listening;
  static bool IsOver(const std::shared_ptr<Listener>& listener) {
    return listener->removed || !listener->owner;
  }

  std::shared_ptr<const List> _listeners;
  mutable const Calling* _calling = nullptr;
};

}  // namespace detail

// One listener's place at one event, by which it ends without knowing whether the event still exists.
class Listening {
 public:
  Listening() = default;
  void End() {
    if (const auto listener = _listener.lock()) listener->removed = true;
  }

 private:
  friend class detail::ListenerList;
  explicit Listening(const std::shared_ptr<detail::ListenerList::Listener>& listener) : _listener(listener) {}

  std::weak_ptr<detail::ListenerList::Listener> _listener;
};

// Who wants to hear of something: called in the order of listening, each known by its object and method, and
// dropped when that object is destroyed. The list may change while it is being called: a listener added
// meanwhile does not hear this call, one removed or destroyed meanwhile is no longer called, one removed and
// added again keeps its turn.
template <typename... Args>
class Delegate : public detail::ListenerList {
 public:
  template <typename Owner, typename Base>
  Listening Add(Owner& owner, void (Base::*method)(Args...)) {
    return Listen(owner, KeyOf(method), [&owner, method](Args... args) { (owner.*method)(args...); });
  }
  // For listeners that want to know less than they are told.
  template <typename Owner, typename Base>
  requires(sizeof...(Args) > 0) Listening Add(Owner& owner, void (Base::*method)()) {
    return Listen(owner, KeyOf(method), [&owner, method](Args...) { (owner.*method)(); });
  }
  // Ahead of all others.
  template <typename Owner, typename Base>
  Listening AddFirst(Owner& owner, void (Base::*method)(Args...)) {
    return Listen(
        owner, KeyOf(method), [&owner, method](Args... args) { (owner.*method)(args...); }, true);
  }
  // Dropped with its owner; can only be removed with all others of that owner.
  template <typename Owner, typename F>
  requires std::is_invocable_v<F&, Args...>
  void Add(Owner& owner, F function) { Listen(owner, {}, std::move(function)); }

  // Takes back the latest of equal ones.
  template <typename Owner, typename Method>
  void Remove(Owner& owner, Method method) {
    const Key key = KeyOf(method);
    RemoveLast(detail::AsObject(&owner), &key);
  }
  template <typename Owner>
  void RemoveAll(Owner& owner) {
    while (RemoveLast(detail::AsObject(&owner), nullptr)) {
    }
  }
  template <typename Owner, typename Method>
  bool Has(Owner& owner, Method method) const {
    return ListenerList::Has(detail::AsObject(&owner), KeyOf(method));
  }

  void operator()(Args... args) const {
    const Calling calling(*this);
    for (size_t i = 0; calling.list && i < calling.list->size(); ++i) {
      if (!calling.IsWanted(i)) continue;
      const auto& listener = static_cast<const Hearer&>(*(*calling.list)[i]);
      Guarded(typeid(*listener.owner.get()), " (listener)", [&] { listener.call(args...); });
    }
  }

 private:
  struct Hearer final : Listener {
    std::function<void(Args...)> call;
    template <typename F>
    Hearer(const Object* owner, const Key& key, F&& call)
        : Listener(owner, key), call(std::forward<F>(call)) {}
  };

  Listening Listen(const Object* owner, const Key& key, std::function<void(Args...)> call, bool first) {
    return Insert(std::make_shared<Hearer>(owner, key, std::move(call)), first);
  }
  template <typename Owner, typename F>
  Listening Listen(Owner& owner, const Key& key, F&& call, bool first = false) {
    return Listen(detail::AsObject(&owner), key, std::function<void(Args...)>(std::forward<F>(call)), first);
  }
};

}  // namespace gems

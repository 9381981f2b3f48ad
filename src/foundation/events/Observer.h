#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "foundation/events/EventNames.h"
#include "platform/base/AppLocal.h"
#include "platform/objects/Delegate.h"

namespace gems {

// Events are plain structs with a name from the EventNames table:
//
//   struct PlayEvent {
//     static constexpr std::string_view EventName = EventNames::Play;
//     int64_t BetAmount = 0;
//     int RiskIndex = 0;
//   };
//   Raise(PlayEvent{.BetAmount = bet, .RiskIndex = risk});
template <typename T>
concept Event = requires {
  { T::EventName } -> std::convertible_to<std::string_view>;
};

// Who listens to one type of event, in the order of delivery. A subscriber is an object and its member
// function; nobody is listed twice.
template <Event T>
class EventBinding {
 public:
  template <typename Owner, typename Base>
  Listening Subscribe(Owner& owner, void (Base::*handler)(const T&)) {
    return _subscribers.Has(owner, handler) ? Listening() : _subscribers.Add(owner, handler);
  }
  // Ahead of all others. One that is listed already keeps its place.
  template <typename Owner, typename Base>
  Listening SubscribePrimary(Owner& owner, void (Base::*handler)(const T&)) {
    return _subscribers.Has(owner, handler) ? Listening() : _subscribers.AddFirst(owner, handler);
  }
  template <typename Owner, typename Base>
  void Unsubscribe(Owner& owner, void (Base::*handler)(const T&)) {
    _subscribers.Remove(owner, handler);
  }
  void Execute(const T& event) const { _subscribers(event); }
  void Clear() { _subscribers.Clear(); }

 private:
  Delegate<const T&> _subscribers;
};

// The bus through which components talk to each other. Everybody who listens has been called when Raise
// returns; what one of them throws is logged and does not reach the sender.
class Observer {
 public:
  template <Event T>
  static EventBinding<T>& Get() {
    return AppLocal<EventBinding<T>>();
  }
};

template <Event T>
void Raise(const T& event) {
  Observer::Get<T>().Execute(event);
}

// Any event, for those who only pass on why something happened.
class AnyEvent {
 public:
  AnyEvent() = default;
  template <Event T>
  AnyEvent(T event) : _name(T::EventName), _type(&typeid(T)), _event(std::make_shared<T>(std::move(event))) {}

  std::string_view EventName() const { return _name; }
  // None when it is of another type.
  template <Event T>
  const T* As() const {
    return _type && *_type == typeid(T) ? static_cast<const T*>(_event.get()) : nullptr;
  }

 private:
  std::string_view _name;
  const std::type_info* _type = nullptr;
  std::shared_ptr<const void> _event;
};

}  // namespace gems

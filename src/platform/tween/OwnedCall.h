#pragma once

#include <concepts>
#include <functional>
#include <string_view>
#include <typeinfo>
#include <utility>

#include "platform/objects/Object.h"

namespace gems {

namespace detail {

// Functions that take an object take a handle to it as well.
template <typename T>
T& Deref(T& object) {
  return object;
}
template <typename T>
T& Deref(Ref<T>& object) {
  return *object;
}
template <typename T>
T& Deref(const Ref<T>& object) {
  return *object;
}

}  // namespace detail

// A function for later: `{*this, &Chest::Open}` or `{*this, [this] { ... }}` is dropped with its owner. One
// without an owner must not need an object that can be gone by then.
template <typename... Args>
class OwnedFunction {
 public:
  OwnedFunction() = default;
  template <std::invocable<Args...> F>
  OwnedFunction(F function) : _call(std::move(function)) {}
  template <typename Owner, std::invocable<Args...> F>
  OwnedFunction(Owner&& owner, F function)
      : _owner(&detail::Deref(owner)), _owned(true), _call(std::move(function)) {}
  template <typename Owner, typename Base>
  OwnedFunction(Owner&& owner, void (Base::*method)(Args...))
      : OwnedFunction(
            owner, [&object = detail::Deref(owner), method](Args... args) { (object.*method)(args...); }) {}

  const Object* owner() const { return _owner.get(); }
  explicit operator bool() const { return static_cast<bool>(_call); }

  // What it throws is logged, with the owner's type before the place.
  void operator()(std::string_view place, Args... args) const {
    const Object* owner = _owner.get();
    if (!_call || (_owned && !owner)) return;
    const KeepAll keep;
    Guarded(owner ? typeid(*owner) : _call.target_type(), place, [&] { _call(args...); });
  }

 private:
  Ref<const Object> _owner;
  bool _owned = false;
  std::function<void(Args...)> _call;
};

using OwnedCall = OwnedFunction<>;

}  // namespace gems

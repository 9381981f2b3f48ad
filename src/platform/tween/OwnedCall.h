#pragma once

#include <concepts>
#include <functional>
#include <string_view>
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
class OwnedCall {
 public:
  OwnedCall() = default;
  template <std::invocable F>
  OwnedCall(F function) : _call(std::move(function)) {}
  template <typename Owner, std::invocable F>
  OwnedCall(Owner&& owner, F function)
      : _owner(&detail::Deref(owner)), _owned(true), _call(std::move(function)) {}
  template <typename Owner, typename Base>
  OwnedCall(Owner&& owner, void (Base::*method)())
      : OwnedCall(owner, [&object = detail::Deref(owner), method] { (object.*method)(); }) {}

  const Object* owner() const { return _owner.get(); }
  // What it throws is logged with the place.
  void operator()(std::string_view place) const;

 private:
  Ref<const Object> _owner;
  bool _owned = false;
  std::function<void()> _call;
};

}  // namespace gems

#pragma once

#include <concepts>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/base/Guard.h"

namespace gems {

class Object;
class CancellationToken;
class CancellationSource;

namespace detail {

// What outlives an object: whether it still exists, and who still needs to know. Main thread only.
struct Life {
  Object* object = nullptr;  // none once the object is destroyed
  Object* memory = nullptr;  // none once its memory is released
  int handles = 0;
  int keeps = 0;
  bool waits = false;  // to be released, see KeepAll

  void DropHandle();
  void DropKeep();
};

}  // namespace detail

// A reference that was never set or whose object is gone was used as if it were there.
class UnsetReference : public std::logic_error {
 public:
  using std::logic_error::logic_error;
};

// Base of everything that can be destroyed while others still know it. Those others hold a Ref, which reads
// as none from that moment on. The memory itself stays until the last coroutine of the object and all
// callbacks have ended, so a member function that is still running can read the object's own fields.
class Object {
 public:
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  bool destroyed() const { return !_life->object; }

  // Cancelled when this object is destroyed.
  CancellationToken DestroyToken();

 protected:
  Object();

  // From here on the object reads as none; its destroy token is cancelled after that.
  void EndLife() { _life->object = nullptr; }
  void CancelDestroyToken();
  // Deletes the object, now or as soon as nothing of it is running any more.
  static void Release(Object* object);

 private:
  template <typename T>
  friend class Ref;
  template <typename T>
  friend class Owned;
  friend class Keep;
  friend class KeepAll;
  friend class Node;
  friend struct detail::Life;

  detail::Life* _life;
  CancellationSource* _destroySource = nullptr;
};

namespace detail {

template <typename T>
const Object* AsObject(const T* object) {
  if constexpr (std::is_base_of_v<Object, T>) {
    return object;
  } else {
    return dynamic_cast<const Object*>(object);  // an interface that some object implements
  }
}

}  // namespace detail

// A handle to an object or to an interface of one; none when the object was destroyed.
template <typename T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <typename U>
  requires std::convertible_to<U*, T*> Ref(U* object)
      : Ref(object, object ? detail::AsObject(object)->_life : nullptr) {}
  template <typename U>
  requires std::convertible_to<U*, T*> &&(!std::is_pointer_v<U>)Ref(U& object) : Ref(&object) {}
  template <typename U>
  requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(other._object, other._life) {}
  Ref(const Ref& other) : Ref(other._object, other._life) {}
  Ref(Ref&& other) noexcept
      : _object(std::exchange(other._object, nullptr)), _life(std::exchange(other._life, nullptr)) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(_object, other._object);
    std::swap(_life, other._life);
    return *this;
  }
  ~Ref() {
    if (_life) _life->DropHandle();
  }

  T* get() const { return _life && _life->object ? _object : nullptr; }
  explicit operator bool() const { return get() != nullptr; }
  T& operator*() const { return *operator->(); }
  T* operator->() const {
    if (T* object = get()) return object;
    throw UnsetReference(TypeName(typeid(T)) + (_life ? " is destroyed" : " is not set"));
  }

  // Two destroyed ones are equal: both are none.
  friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.get() == nullptr; }

 private:
  template <typename U>
  friend class Ref;

  Ref(T* object, detail::Life* life) : _object(object), _life(life) {
    if (_life) ++_life->handles;
  }

  T* _object = nullptr;
  detail::Life* _life = nullptr;
};

// Around every call into somebody's code: until the outermost one has returned, no object's memory is
// released. Whoever hears an event may destroy the sender whose function is still running further up the
// stack.
class KeepAll {
 public:
  KeepAll() { ++_calls; }
  KeepAll(const KeepAll&) = delete;
  ~KeepAll() {
    if (--_calls == 0 && !_waiting.empty()) ReleaseWaiting();
  }

 private:
  friend class Object;
  static void ReleaseWaiting();

  static inline int _calls = 0;
  static inline std::vector<Object*> _waiting;
};

// Keeps the memory of an object (not its life) while a coroutine of it is running.
class Keep {
 public:
  Keep() = default;
  explicit Keep(const Object* object) : _life(object ? object->_life : nullptr) {
    if (_life) ++_life->keeps, ++_life->handles;
  }
  Keep(Keep&& other) noexcept : _life(std::exchange(other._life, nullptr)) {}
  Keep& operator=(Keep&& other) noexcept {
    std::swap(_life, other._life);
    return *this;
  }
  ~Keep() {
    if (!_life) return;
    _life->DropKeep();
    _life->DropHandle();
  }

 private:
  detail::Life* _life = nullptr;
};

// The owner of an object that is no part of the scene: the profile, a service.
template <typename T>
class Owned {
 public:
  Owned() = default;
  template <typename... Args>
  static Owned Make(Args&&... args) {
    Owned owned;
    owned._object = new T(std::forward<Args>(args)...);
    return owned;
  }
  Owned(Owned&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
  template <typename U>
  requires std::convertible_to<U*, T*> Owned(Owned<U>&& other)
  noexcept : _object(std::exchange(other._object, nullptr)) {}
  Owned& operator=(Owned other) noexcept {
    std::swap(_object, other._object);
    return *this;
  }
  ~Owned() { Reset(); }

  void Reset() {
    T* object = std::exchange(_object, nullptr);
    if (!object) return;
    static_cast<Object*>(object)->EndLife();
    static_cast<Object*>(object)->CancelDestroyToken();
    Object::Release(object);
  }

  T* get() const { return _object; }
  T* operator->() const { return _object; }
  T& operator*() const { return *_object; }
  explicit operator bool() const { return _object != nullptr; }

 private:
  template <typename U>
  friend class Owned;

  T* _object = nullptr;
};

// For references that a template must set: `Required(dotTemplate, "dotTemplate")` in OnCreate names the field
// in the error, which a plain use of the empty reference can't.
template <typename T>
T& Required(const Ref<T>& reference, const char* field) {
  if (T* object = reference.get()) return *object;
  throw UnsetReference(std::string(field) + " (" + TypeName(typeid(T)) + ") is not set");
}

}  // namespace gems

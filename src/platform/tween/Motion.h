/*
 * Moves one value from a start to an end. MotionOf holds both ends, turns a point in time into an
 * eased share and passes the value between them to Set. Motion reads and writes through an owner's
 * getter and setter, while FreeMotion remembers the last value itself. SetSpeed looks at the start
 * and at whether the motion is relative, so BeginAt and MakeRelative have to come before it.
 */
#pragma once

#include <cmath>
#include <concepts>
#include <functional>
#include <type_traits>

#include "platform/base/Color.h"
#include "platform/data/Amounts.h"
#include "platform/tween/Play.h"

namespace gems::detail {

// --- What can be tweened

template <typename T>
requires requires(T value) {
  { value + (value - value) * 0.5f } -> std::convertible_to<T>;
}
// int and int64_t would fit here too, but the plain overloads below win on an equal match; this
// one would go through float, which is exact only up to 2^24.
T Between(const T& from, const T& to, float share) { return from + (to - from) * share; }
inline Color Between(const Color& from, const Color& to, float share) { return Mix(from, to, share); }
// The difference is taken in double, as int64_t could overflow when the ends lie far apart.
inline int64_t Between(int64_t from, int64_t to, float share) {
  return AddSaturated(from, ToInteger((static_cast<double>(to) - static_cast<double>(from)) * share));
}
inline int Between(int from, int to, float share) {
  return static_cast<int>(Between(int64_t{from}, int64_t{to}, share));
}

template <typename T>
T Sum(const T& a, const T& b) {
  return a + b;
}
inline Color Sum(const Color& a, const Color& b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
template <typename T>
T Difference(const T& a, const T& b) {
  return a - b;
}
inline Color Difference(const Color& a, const Color& b) {
  return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
}

// The sign is dropped, so 40 down to 10 takes as long as 10 up to 40.
template <typename T>
float Length(const T& way) {
  if constexpr (std::is_arithmetic_v<T>) {
    return std::abs(static_cast<float>(way));
  } else {
    return way.Length();
  }
}

// --- The motion of one value

template <typename T>
class MotionOf : public Play {
 public:
  MotionOf(const Object* owner, T to, Seconds length, Ease ease)
      : Play(owner, length, std::move(ease)), _to(std::move(to)) {}

  void BeginAt(const T& from, bool now) {
    _from = from;
    _hasFrom = true;
    if (now) Set(from);
  }
  void MakeRelative() { _relative = true; }
  // From 10 to 40 at 60 units per second takes 30 / 60 = 0.5 seconds. Without a given start the
  // value of this moment counts. A speed of 0 or less gives length 0.
  void SetSpeed(float unitsPerSecond) {
    const T way = _relative ? _to : Difference(_to, _hasFrom ? _from : Get());
    length = unitsPerSecond > 0 ? ExactSeconds(Seconds(Length(way) / unitsPerSecond)) : 0;
  }

 protected:
  virtual T Get() = 0;
  virtual void Set(const T& value) = 0;

  void TakeStart() override {
    if (!_hasFrom) _from = Get();
    if (_relative) _to = Sum(_from, _to);
    // Now _to is an end and no longer a change; a second call must not add the start again.
    _relative = false;
  }
  void Show(double at, bool) override {
    const float share = ease(Share(at));
    // The end is set as it is, since rounding can miss it: in float, 1e8 + (1 - 1e8) * 1 is 0, not
    // 1.
    Set(share == 1 ? _to : Between(_from, _to, share));
  }
  void Restore() override { Set(_from); }
  // The next round covers the same way again: 0 to 10 becomes 10 to 20.
  void GoOnward() override {
    const T change = Difference(_to, _from);
    _from = _to;
    _to = Sum(_to, change);
  }
  // Forgets the start and keeps only the way: 5 to 15 becomes "10 more", and TakeStart then reads
  // a new start.
  void KeepChange() override {
    _to = Difference(_to, _from);
    _relative = true;
    _hasFrom = false;
  }

  // While _relative is set, _to holds the change instead of the end.
  T _from{}, _to;
  bool _hasFrom = false;
  bool _relative = false;
};

// Getters and setters are members of the object, or functions that know where to look.
template <typename Owner, typename Get>
decltype(auto) Read(Owner& object, Get& get) {
  // std::invoke also takes pointers to members, both functions and fields.
  if constexpr (std::is_invocable_v<Get&, Owner&>) {
    return std::invoke(get, object);
  } else {
    return get();
  }
}
template <typename Owner, typename Get>
using ValueOf = std::remove_cvref_t<decltype(Read(std::declval<Owner&>(), std::declval<Get&>()))>;

template <typename Owner, typename Getter, typename Setter, typename T = ValueOf<Owner, Getter>>
class Motion : public MotionOf<T> {
 public:
  Motion(Owner& owner, Getter get, Setter set, T to, Seconds length, Ease ease)
      : MotionOf<T>(&owner, std::move(to), length, std::move(ease)),
        _object(&owner),
        _get(std::move(get)),
        _set(std::move(set)) {}

 protected:
  T Get() override { return Read(*_object, _get); }
  void Set(const T& value) override {
    const KeepAll keep;
    if constexpr (std::is_invocable_v<Setter&, Owner&, const T&>) {
      std::invoke(_set, *_object, value);
    } else {
      _set(value);
    }
  }

 private:
  Owner* _object;
  Getter _get;
  Setter _set;
};

// A value that nobody keeps: it runs from one end to the other and is handed to a function.
template <typename T, typename Setter>
class FreeMotion final : public MotionOf<T> {
 public:
  FreeMotion(const Object& owner, T from, T to, Seconds length, Ease ease, Setter set)
      : MotionOf<T>(&owner, to, length, std::move(ease)), _value(from), _set(std::move(set)) {}

 protected:
  T Get() override { return _value; }
  void Set(const T& value) override {
    const KeepAll keep;
    // Stored before the call, so that Get answers with the newest value when a later TakeStart
    // asks for it.
    _value = value;
    _set(value);
  }

 private:
  T _value;
  Setter _set;
};

}  // namespace gems::detail

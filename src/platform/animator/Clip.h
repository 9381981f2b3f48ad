#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "platform/tween/Motion.h"

namespace gems {

class CanvasGroup;
class Graphic;
class Node;

// A value at a time of a clip. The ease leads there from the key before.
template <typename T>
struct Key {
  Seconds time;
  T value;
  Ease ease = Ease::InOutSine;
};

namespace detail {

class Track {
 public:
  virtual ~Track() = default;
  // Remembers what it finds, and puts it back at the end.
  virtual void Enter() = 0;
  virtual void Show(float time) = 0;
  virtual void Leave() = 0;
};

}  // namespace detail

// A timeline for an Animator, written in code:
//
//   Clip hop(0.5s);
//   hop.Move(hen, {{0s, {0, 0}}, {0.25s, {0, 60}, Ease::OutQuad}, {0.5s, {0, 0}, Ease::InQuad}});
//   hop.Call(0.5s, {machine, &HenHouse::OnLanded});
//
// What it changes is as it was once the clip is left: after an interrupted hop the hen stands on the ground.
class Clip {
 public:
  Clip() = default;
  explicit Clip(Seconds length) : _length(length.count()) {}

  // Starts again at its end.
  Clip& Repeat();

  Clip& Move(const Ref<Node>& node, std::vector<Key<Vec2>> keys);
  Clip& Scale(const Ref<Node>& node, std::vector<Key<Vec2>> keys);
  Clip& Rotate(const Ref<Node>& node, std::vector<Key<float>> keysAboutZ);
  Clip& Rotate(const Ref<Node>& node, std::vector<Key<Vec3>> keys);
  Clip& Show(const Ref<Node>& node, std::vector<Key<bool>> keys);
  Clip& Tint(const Ref<Graphic>& graphic, std::vector<Key<Color>> keys);
  Clip& Fade(const Ref<Graphic>& graphic, std::vector<Key<float>> keys);
  Clip& Fade(const Ref<CanvasGroup>& group, std::vector<Key<float>> keys);
  // Anything else that can be read and set. What has no values in between, such as a sprite, changes at the
  // key: Change(hen, &Image::sprite, {{0s, wingsUp}, {0.1s, wingsDown}}).
  template <typename Owner, typename Class, typename T>
  Clip& Change(Owner&& owner, T Class::*field, std::vector<Key<std::type_identity_t<T>>> keys);
  template <typename T>
  Clip& Change(const Object& owner, std::function<T()> get, std::function<void(const T&)> set,
               std::vector<Key<std::type_identity_t<T>>> keys);

  // Every time it is passed, also when a long frame passes several at once.
  Clip& Call(Seconds at, OwnedCall call);

  Seconds length() const { return Seconds(_length); }

 private:
  friend class Animator;
  struct TimedCall {
    float time;
    OwnedCall call;
  };

  float _length = 0;
  bool _repeats = false;
  std::vector<std::shared_ptr<detail::Track>> _tracks;
  std::vector<TimedCall> _calls;  // in the order of their times
};

// ---

namespace detail {

template <typename T>
concept HasValuesBetween = !std::same_as<T, bool> && requires(T a, T b) {
  { Between(a, b, 0.5f) } -> std::same_as<T>;
};

template <typename T>
class KeyTrack final : public Track {
 public:
  KeyTrack(const Object& owner, std::function<T()> get, std::function<void(const T&)> set,
           std::vector<Key<T>> keys)
      : _owner(owner), _get(std::move(get)), _set(std::move(set)), _keys(std::move(keys)) {}

  void Enter() override {
    if (_owner) _found.emplace(_get());
  }
  void Show(float time) override {
    if (_owner && !_keys.empty()) _set(At(time));
  }
  void Leave() override {
    if (_owner && _found) _set(*_found);
    _found.reset();
  }

 private:
  T At(float time) const {
    size_t next = 0;
    while (next < _keys.size() && _keys[next].time.count() <= time) ++next;
    if (next == 0) return _keys.front().value;
    const Key<T>& last = _keys[next - 1];
    if constexpr (HasValuesBetween<T>) {
      if (next < _keys.size()) {
        const Key<T>& to = _keys[next];
        return Between(last.value, to.value,
                       to.ease((time - last.time.count()) / (to.time - last.time).count()));
      }
    }
    return last.value;
  }

  Ref<const Object> _owner;
  std::function<T()> _get;
  std::function<void(const T&)> _set;
  std::vector<Key<T>> _keys;
  std::optional<T> _found;
};

}  // namespace detail

template <typename T>
Clip& Clip::Change(const Object& owner, std::function<T()> get, std::function<void(const T&)> set,
                   std::vector<Key<std::type_identity_t<T>>> keys) {
  _tracks.push_back(
      std::make_shared<detail::KeyTrack<T>>(owner, std::move(get), std::move(set), std::move(keys)));
  return *this;
}

template <typename Owner, typename Class, typename T>
Clip& Clip::Change(Owner&& owner, T Class::*field, std::vector<Key<std::type_identity_t<T>>> keys) {
  auto* object = &detail::Deref(owner);
  return Change<T>(
      *object, [object, field] { return object->*field; },
      [object, field](const T& value) { object->*field = value; }, std::move(keys));
}

}  // namespace gems

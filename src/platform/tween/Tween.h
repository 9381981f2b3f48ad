#pragma once

#include <string>
#include <vector>

#include "platform/objects/Node.h"
#include "platform/tasks/Task.h"
#include "platform/tween/Motion.h"

namespace gems {

class CanvasGroup;
class Graphic;
class Image;
class ScrollView;
class Text;
template <typename T>
class TweenOf;

struct Punch {
  int vibrato = 10;      // how often it swings to and fro
  float elasticity = 1;  // how far it swings to the other side; 0 is not at all
};
struct Shake {
  float strength = 10;    // in the units of what is shaken, on every axis
  int vibrato = 10;       // how many movements
  float randomness = 90;  // degrees by which one movement may miss the way back from the last
  bool fadesOut = true;
};

// Knows a change over time that was started, or a delayed call. It runs by itself from the next
// Tweens::Update on; nothing ends inside the call that starts it. A handle to one that has ended is harmless.
//
//   Tween::Scale(lid, 1.15f, 0.2s, Ease::OutBack);
//   _glow = Tween::Fade(glow, 0.4f, 1s).From(0).Loops(kEndless, Loop::BackAndForth);
//   co_await Tween::MoveY(card, 320, 0.3s).Delay(0.1s).Await(token);
//
// It begins at the value that it finds when it first runs. Of two tweens of one value the later one wins. It
// ends quietly with its object.
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::unique_ptr<detail::Play> play);

  // --- Nodes. Move: the anchored position. World positions are in world units.
  static TweenOf<Vec2> Move(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease = {});
  static TweenOf<float> MoveX(const Ref<Node>& node, float to, Seconds time, Ease ease = {});
  static TweenOf<float> MoveY(const Ref<Node>& node, float to, Seconds time, Ease ease = {});
  static TweenOf<Vec2> MoveLocal(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease = {});
  static TweenOf<float> MoveLocalX(const Ref<Node>& node, float to, Seconds time, Ease ease = {});
  static TweenOf<float> MoveLocalY(const Ref<Node>& node, float to, Seconds time, Ease ease = {});
  static TweenOf<Vec2> MoveWorld(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease = {});
  static TweenOf<float> MoveWorldY(const Ref<Node>& node, float to, Seconds time, Ease ease = {});
  static TweenOf<Vec2> Size(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease = {});
  static TweenOf<Vec2> Scale(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease = {});
  static TweenOf<Vec2> Scale(const Ref<Node>& node, float to, Seconds time, Ease ease = {});
  // The short way round.
  static TweenOf<Vec3> Rotate(const Ref<Node>& node, Vec3 to, Seconds time, Ease ease = {});
  static TweenOf<Vec3> Rotate(const Ref<Node>& node, float toAboutZ, Seconds time, Ease ease = {});
  // Through the whole difference: to 360 is a full turn.
  static TweenOf<Vec3> Turn(const Ref<Node>& node, Vec3 to, Seconds time, Ease ease = {});
  static TweenOf<Vec3> Turn(const Ref<Node>& node, float toAboutZ, Seconds time, Ease ease = {});

  // In straight lines at one speed, in the parent's units. `onPoint` hears the index of each point that it
  // reaches.
  static Tween LocalPath(const Ref<Node>& node, std::vector<Vec2> points, Seconds time, Ease ease = {},
                         OwnedFunction<int> onPoint = {});

  // Away by that much, and back to rest. Complete a running one before the next, which would take the middle
  // of the swing for rest.
  static Tween PunchPosition(const Ref<Node>& node, Vec2 by, Seconds time, Punch punch = {});
  static Tween PunchScale(const Ref<Node>& node, Vec2 by, Seconds time, Punch punch = {});
  static Tween PunchScale(const Ref<Node>& node, float by, Seconds time, Punch punch = {});
  static Tween PunchRotation(const Ref<Node>& node, Vec3 by, Seconds time, Punch punch = {});
  static Tween PunchRotation(const Ref<Node>& node, float byAboutZ, Seconds time, Punch punch = {});
  // To and fro around where it is, and back there.
  static Tween ShakePosition(const Ref<Node>& node, Seconds time, Shake shake = {});
  static Tween ShakeRotation(const Ref<Node>& node, Seconds time, Shake shake = {});
  // The same offset for whatever should shake together.
  static Tween ShakeOffset(const Object& owner, Seconds time, Shake shake, std::function<void(Vec2)> show);

  // --- What is drawn
  static TweenOf<Color> Tint(const Ref<Graphic>& graphic, Color to, Seconds time, Ease ease = {});
  static TweenOf<float> Fade(const Ref<Graphic>& graphic, float alpha, Seconds time, Ease ease = {});
  static TweenOf<float> Fade(const Ref<CanvasGroup>& group, float alpha, Seconds time, Ease ease = {});
  // Scrolls a tiled picture; in tiles.
  static TweenOf<Vec2> Offset(const Ref<Image>& image, Vec2 to, Seconds time, Ease ease = {});
  static TweenOf<float> FontSize(const Ref<Text>& text, float to, Seconds time, Ease ease = {});
  // Empties the text and writes the new one letter by letter.
  static Tween Type(const Ref<Text>& text, std::string words, Seconds perLetter);
  // From 0 to 1, from left to right and from the bottom to the top.
  static TweenOf<float> ScrollX(const Ref<ScrollView>& view, float to, Seconds time, Ease ease = {});
  static TweenOf<float> ScrollY(const Ref<ScrollView>& view, float to, Seconds time, Ease ease = {});

  // --- Anything else. `Tween::To(*this, &Crane::_angle, 40, 1s)` changes a field,
  // `Tween::To(fill, &Node::sizeDelta, &Node::SetSizeDelta, {320, 40}, 0.3s)` whatever can be read and set.
  template <typename Owner, typename Class, typename T>
  requires(!std::is_function_v<T>) static TweenOf<T> To(Owner&& owner, T Class::*field,
                                                        std::type_identity_t<T> to, Seconds time,
                                                        Ease ease = {});
  template <typename Owner, typename Get, typename Set,
            typename T = detail::ValueOf<
                std::remove_reference_t<decltype(detail::Deref(std::declval<Owner&>()))>, Get>>
  static TweenOf<T> To(Owner&& owner, Get get, Set set, std::type_identity_t<T> to, Seconds time,
                       Ease ease = {});
  // Hands the numbers from one to the other to `show`, for as long as the owner lives.
  template <typename Owner, std::invocable<float> Show>
  static TweenOf<float> Value(Owner&& owner, float from, float to, Seconds time, Ease ease, Show show);
  template <typename Owner, std::invocable<int64_t> Show>
  static TweenOf<int64_t> Count(Owner&& owner, int64_t from, int64_t to, Seconds time, Ease ease, Show show);
  // For whatever shows an amount.
  template <typename Shown>
  requires requires(Shown& shown) { detail::Deref(shown).ShowAmount(int64_t{}); }
  static TweenOf<int64_t> Count(Shown&& shown, int64_t from, int64_t to, Seconds time, Ease ease = {});

  // A delayed call: After(0.5s, {*this, &Menu::PrepareNextRound}).
  static Tween After(Seconds time, OwnedCall call);

  // --- Settings, before it first runs. Those of TweenOf come first: Fade(...).From(0).Delay(0.2s).
  Tween Delay(Seconds delay) const;
  // Goes on while game time stands still.
  Tween Unscaled() const;
  Tween Loops(int passes, Loop loop = Loop::Restart) const;
  // What KillTweens and CompleteTweens find it by, besides its object.
  Tween Id(const Object& id) const;
  // Killed when the node is switched off or destroyed.
  Tween EndWith(const Ref<Node>& node) const;

  // Several may listen to the same. OnKill: somebody killed it before its end.
  Tween OnStart(OwnedCall call) const { return On(detail::TweenEvent::Start, std::move(call)); }
  Tween OnUpdate(OwnedCall call) const { return On(detail::TweenEvent::Update, std::move(call)); }
  Tween OnPass(OwnedCall call) const { return On(detail::TweenEvent::Pass, std::move(call)); }
  Tween OnComplete(OwnedCall call) const { return On(detail::TweenEvent::Complete, std::move(call)); }
  Tween OnKill(OwnedCall call) const { return On(detail::TweenEvent::Kill, std::move(call)); }

  // --- Running

  // Neither completed nor killed, and its object lives.
  bool active() const;
  // Without its delay, over all passes.
  Seconds elapsed() const;

  // Everything back to where it was, the last step first, and on from there. Calls nothing.
  void Rewind() const;
  // Leaves everything as it is and calls nothing that was still to come.
  void Kill() const;
  // Jumps to the end and calls what was still to come, in order. An endless one ends with its present round.
  void Complete() const;

  // Goes on when it has ended, whoever ended it. Only a cancelled token ends the wait as cancelled; it kills
  // the tween.
  Task<> Await(CancellationToken token = {}) const;

  friend bool operator==(const Tween&, const Tween&) = default;

 protected:
  friend class Sequence;
  friend class Tweens;

  detail::Play* Find() const;
  Tween On(detail::TweenEvent event, OwnedCall call) const;

  uint32_t _slot = 0, _version = 0;
};

template <typename T>
class TweenOf : public Tween {
 public:
  // Begins there, and puts it there now.
  TweenOf From(T start) const { return BeginAt(start, true); }
  TweenOf From(float start) const requires std::same_as<T, Vec2> { return From({start, start}); }
  TweenOf From(float start) const requires std::same_as<T, Vec3> { return From({0, 0, start}); }
  // Puts it there only when it first runs: for a later step of a sequence.
  TweenOf FromThen(T start) const { return BeginAt(start, false); }
  // `to` is how far it goes, from wherever it begins.
  TweenOf Relative() const {
    if (auto* motion = Motion()) motion->MakeRelative();
    return *this;
  }
  // Takes as long as the way from here needs.
  TweenOf Speed(float unitsPerSecond) const {
    if (auto* motion = Motion()) motion->SetSpeed(unitsPerSecond);
    return *this;
  }

 private:
  friend class Tween;
  explicit TweenOf(std::unique_ptr<detail::MotionOf<T>> motion) : Tween(std::move(motion)) {}

  detail::MotionOf<T>* Motion() const { return static_cast<detail::MotionOf<T>*>(Find()); }
  TweenOf BeginAt(const T& start, bool now) const {
    if (auto* motion = Motion()) motion->BeginAt(start, now);
    return *this;
  }
};

// All that run at this moment and belong to the object or carry it as their id; also steps of sequences,
// whose other steps go on.
void KillTweens(const Object& object);
void CompleteTweens(const Object& object);
template <typename T>
void KillTweens(const Ref<T>& object) {
  if (object) KillTweens(*object);
}
template <typename T>
void CompleteTweens(const Ref<T>& object) {
  if (object) CompleteTweens(*object);
}

// ---

template <typename Owner, typename Class, typename T>
requires(!std::is_function_v<T>) TweenOf<T> Tween::To(Owner&& owner, T Class::*field,
                                                      std::type_identity_t<T> to, Seconds time, Ease ease) {
  return To(
      owner, field, [field](auto& object, const T& value) { object.*field = value; }, std::move(to), time,
      std::move(ease));
}

template <typename Owner, typename Get, typename Set, typename T>
TweenOf<T> Tween::To(Owner&& owner, Get get, Set set, std::type_identity_t<T> to, Seconds time, Ease ease) {
  auto& object = detail::Deref(owner);
  using Made = detail::Motion<std::remove_reference_t<decltype(object)>, Get, Set>;
  return TweenOf<T>(
      std::make_unique<Made>(object, std::move(get), std::move(set), std::move(to), time, std::move(ease)));
}

template <typename Owner, std::invocable<float> Show>
TweenOf<float> Tween::Value(Owner&& owner, float from, float to, Seconds time, Ease ease, Show show) {
  return TweenOf<float>(std::make_unique<detail::FreeMotion<float, Show>>(
      detail::Deref(owner), from, to, time, std::move(ease), std::move(show)));
}

template <typename Owner, std::invocable<int64_t> Show>
TweenOf<int64_t> Tween::Count(Owner&& owner, int64_t from, int64_t to, Seconds time, Ease ease, Show show) {
  return TweenOf<int64_t>(std::make_unique<detail::FreeMotion<int64_t, Show>>(
      detail::Deref(owner), from, to, time, std::move(ease), std::move(show)));
}

template <typename Shown>
requires requires(Shown& shown) { detail::Deref(shown).ShowAmount(int64_t{}); }
TweenOf<int64_t> Tween::Count(Shown&& shown, int64_t from, int64_t to, Seconds time, Ease ease) {
  return Count(shown, from, to, time, std::move(ease),
               [&object = detail::Deref(shown)](int64_t amount) { object.ShowAmount(amount); });
}

}  // namespace gems

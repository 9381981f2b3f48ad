/*
 * Makes a value swing round the one it has at the start and come back to it. Spring and Tremor
 * turn a share of the time, 0 to 1, into an offset from rest, which is zero at both ends. Swing
 * gets the rest value from its base and adds the offset at each step. ShakeOffset moves no node
 * and passes the offset to a callback instead.
 */
#include <algorithm>
#include <cmath>

#include "platform/base/Random.h"
#include "platform/tween/Tween.h"

namespace gems {
namespace {

// Three frames. Anything faster is a flicker and no swing.
constexpr float kShortestSwing = 0.05f;

int Swings(int wanted, Seconds time) {
  // At most one swing for each 0.05 seconds, rounded, and at least one: 10 wanted in 0.3 seconds
  // become 6. The inner max keeps the upper bound from falling below the lower one, which clamp
  // does not allow. Spring and Tremor divide by the result, so it must not be 0.
  return std::clamp(wanted, 1, std::max(1, static_cast<int>(time.count() / kShortestSwing + 0.5f)));
}

// How far from rest, as a share of the punch: all the way first, then to and fro, less each time.
struct Spring {
  int swings;
  float elasticity;

  Spring(Punch punch, Seconds time) : swings(Swings(punch.vibrato, time)), elasticity(punch.elasticity) {}
  float operator()(float share) const {
    // With 5 swings the first peak is at share 0.1, at full strength. At 0.3 the sine is -1, the
    // strength 0.7 / 0.9 = 0.78, and an elasticity of 0.5 leaves -0.39. Elasticity weakens just
    // the far side of rest.
    const float firstPeak = 0.5f / static_cast<float>(swings);
    const float swing = std::sin(kPi * static_cast<float>(swings) * share);
    const float strength = share < firstPeak ? 1 : (1 - share) / (1 - firstPeak);
    return swing * strength * (swing < 0 ? elasticity : 1);
  }
};

// From side to side, each time a little off the straight way back.
struct Tremor {
  Shake shake;
  int movements;
  // Drawn once and copied along with the tremor, so the same share gives the same offset
  // throughout.
  uint64_t seed = Random::Default()();

  Tremor(Shake shake, Seconds time) : shake(shake), movements(Swings(shake.vibrato, time)) {}
  Vec3 operator()(float share) const {
    // With 4 movements a share of 0.375 gives 1.5, half way from Turn(1) to Turn(2). The
    // smoothstep below begins and ends each movement at speed 0.
    const float at = share * static_cast<float>(movements);
    const int movement = static_cast<int>(at);
    const float t = at - static_cast<float>(movement);
    const Vec3 from = Turn(movement), to = Turn(movement + 1);
    return from + (to - from) * (t * t * (3 - 2 * t));
  }
  // Where the movement of that number begins.
  Vec3 Turn(int number) const {
    // The first and the last turn are at rest, so the shake starts and ends without a jump. With a
    // single movement both are rest, and nothing moves.
    if (number <= 0 || number >= movements) return {};
    // Seeded by the number, since the end of one movement must be the beginning of the next.
    Random random(seed + static_cast<uint64_t>(number));
    const float miss = random.Between(-shake.randomness, shake.randomness);
    const float side = number % 2 == 0 ? 1.0f : -1.0f;
    // One direction serves the whole shake, and each turn misses it by up to randomness degrees.
    // Fading out over 4 movements, the turns reach 0.75, 0.5 and 0.25 of the strength.
    const float angle = (static_cast<float>(seed % 360) + miss) * kDegToRad;
    const float left = 1 - static_cast<float>(number) / static_cast<float>(movements);
    return Vec3{std::cos(angle), std::sin(angle), 1} * (side * shake.strength * (shake.fadesOut ? left : 1));
  }
};

// Swings round the value that it finds.
template <typename T, typename Get, typename Set, typename Offset>
class Swing final : public detail::Motion<Node, Get, Set> {
  using Base = detail::Motion<Node, Get, Set>;

 public:
  Swing(Node& node, Get get, Set set, Seconds time, Offset offset)
      : Base(node, get, set, T{}, time, Ease::Linear), _offset(offset) {}

 private:
  void Show(double at, bool) override {
    const float share = Clamp01(this->ease(this->Share(at)));
    // At the end the found value is written as it was, whatever the offset yields there.
    this->Set(share == 1 ? this->_from : this->_from + _offset(share));
  }

  Offset _offset;
};

template <typename T, typename Get, typename Set, typename Offset>
Tween SwingRound(const Ref<Node>& node, Get get, Set set, Seconds time, Offset offset) {
  return Tween(std::make_unique<Swing<T, Get, Set, Offset>>(*node, get, set, time, offset));
}

constexpr auto kSetRotation = [](Node& node, const Vec3& degrees) { node.SetRotation(degrees); };
constexpr auto kSetScale = [](Node& node, const Vec2& scale) { node.SetScale(scale); };

}  // namespace

Tween Tween::PunchPosition(const Ref<Node>& node, Vec2 by, Seconds time, Punch punch) {
  return SwingRound<Vec2>(node, &Node::anchoredPosition, &Node::SetAnchoredPosition, time,
                          [by, spring = Spring(punch, time)](float share) { return by * spring(share); });
}
Tween Tween::PunchScale(const Ref<Node>& node, Vec2 by, Seconds time, Punch punch) {
  return SwingRound<Vec2>(node, &Node::scale, kSetScale, time,
                          [by, spring = Spring(punch, time)](float share) { return by * spring(share); });
}
Tween Tween::PunchScale(const Ref<Node>& node, float by, Seconds time, Punch punch) {
  return PunchScale(node, Vec2{by, by}, time, punch);
}
Tween Tween::PunchRotation(const Ref<Node>& node, Vec3 by, Seconds time, Punch punch) {
  return SwingRound<Vec3>(node, &Node::rotation, kSetRotation, time,
                          [by, spring = Spring(punch, time)](float share) { return by * spring(share); });
}
Tween Tween::PunchRotation(const Ref<Node>& node, float byAboutZ, Seconds time, Punch punch) {
  return PunchRotation(node, Vec3{0, 0, byAboutZ}, time, punch);
}

Tween Tween::ShakePosition(const Ref<Node>& node, Seconds time, Shake shake) {
  return SwingRound<Vec2>(node, &Node::anchoredPosition, &Node::SetAnchoredPosition, time,
                          [tremor = Tremor(shake, time)](float share) { return tremor(share).xy(); });
}
Tween Tween::ShakeRotation(const Ref<Node>& node, Seconds time, Shake shake) {
  return SwingRound<Vec3>(node, &Node::rotation, kSetRotation, time, Tremor(shake, time));
}
Tween Tween::ShakeOffset(const Object& owner, Seconds time, Shake shake, std::function<void(Vec2)> show) {
  return Value(
      owner, 0, 1, time, Ease::Linear,
      [tremor = Tremor(shake, time), show = std::move(show)](float share) { show(tremor(share).xy()); });
}

}  // namespace gems

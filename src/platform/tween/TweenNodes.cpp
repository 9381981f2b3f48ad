/*
 * Builds tweens of a node's position, size, scale and rotation. The position, size and scale
 * functions pair a getter with a setter for To and differ just in the property they touch. Rotate
 * and Turn go another way: they create a ShortTurn or a FullTurn, which adjust the _from and _to
 * of their common base. The first takes the nearer way round, the second goes the whole way to the
 * angle given.
 */
#include <cmath>

#include "platform/tween/Tween.h"

namespace gems {

TweenOf<Vec2> Tween::Move(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease) {
  return To(node, &Node::anchoredPosition, &Node::SetAnchoredPosition, to, time, ease);
}
TweenOf<float> Tween::MoveX(const Ref<Node>& node, float to, Seconds time, Ease ease) {
  return To(
      node, [](Node& n) { return n.anchoredPosition().x; }, &Node::SetAnchoredX, to, time, ease);
}
TweenOf<float> Tween::MoveY(const Ref<Node>& node, float to, Seconds time, Ease ease) {
  return To(
      node, [](Node& n) { return n.anchoredPosition().y; }, &Node::SetAnchoredY, to, time, ease);
}

TweenOf<Vec2> Tween::MoveLocal(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease) {
  return To(node, &Node::LocalPosition, &Node::SetLocalPosition, to, time, ease);
}
// The setter reads y anew at each step instead of keeping it from the start, so a change of y made
// elsewhere meanwhile survives. MoveLocalY and MoveWorldY do the same for x.
TweenOf<float> Tween::MoveLocalX(const Ref<Node>& node, float to, Seconds time, Ease ease) {
  return To(
      node, [](Node& n) { return n.LocalPosition().x; },
      [](Node& n, float x) {
        n.SetLocalPosition({x, n.LocalPosition().y});
      },
      to, time, ease);
}
TweenOf<float> Tween::MoveLocalY(const Ref<Node>& node, float to, Seconds time, Ease ease) {
  return To(
      node, [](Node& n) { return n.LocalPosition().y; },
      [](Node& n, float y) {
        n.SetLocalPosition({n.LocalPosition().x, y});
      },
      to, time, ease);
}

TweenOf<Vec2> Tween::MoveWorld(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease) {
  return To(node, &Node::WorldPosition, &Node::SetWorldPosition, to, time, ease);
}
TweenOf<float> Tween::MoveWorldY(const Ref<Node>& node, float to, Seconds time, Ease ease) {
  return To(
      node, [](Node& n) { return n.WorldPosition().y; },
      [](Node& n, float y) {
        n.SetWorldPosition({n.WorldPosition().x, y});
      },
      to, time, ease);
}

TweenOf<Vec2> Tween::Size(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease) {
  return To(node, &Node::Size, &Node::SetSize, to, time, ease);
}

TweenOf<Vec2> Tween::Scale(const Ref<Node>& node, Vec2 to, Seconds time, Ease ease) {
  return To(
      node, &Node::scale, [](Node& n, Vec2 scale) { n.SetScale(scale); }, to, time, ease);
}
TweenOf<Vec2> Tween::Scale(const Ref<Node>& node, float to, Seconds time, Ease ease) {
  return Scale(node, {to, to}, time, ease);
}

namespace {

constexpr auto kSetRotation = [](Node& node, const Vec3& degrees) { node.SetRotation(degrees); };
using Turning = detail::Motion<Node, decltype(&Node::rotation), decltype(kSetRotation)>;

// A coin may spin all night: whole turns are dropped, or a float could no longer tell one degree from the
// next.
class FullTurn final : public Turning {
 public:
  using Turning::Turning;

 private:
  void GoOnward() override {
    Turning::GoOnward();
    // fmod keeps the sign, so whole turns are cut towards zero: 750 gives 720, -400 gives -360.
    // The same turns are taken off both ends, 750 and 840 becoming 30 and 120, so the way between
    // them stays as long as it was.
    const auto whole = [](float degrees) { return degrees - std::fmod(degrees, 360.0f); };
    const Vec3 turns{whole(_from.x), whole(_from.y), whole(_from.z)};
    _from = _from - turns;
    _to = _to - turns;
  }
};

// Ends at the angle that was asked for, though the way there may lead through 0.
class ShortTurn final : public Turning {
 public:
  using Turning::Turning;

 private:
  // Shifts degrees by whole turns to within 180 of other: seen from 350, a target of 10 has
  // remainder(-340, 360) = 20 and becomes 370.
  static float Near(float degrees, float other) { return other + std::remainder(degrees - other, 360.0f); }

  void TakeStart() override {
    // The base runs first, since Near measures from _from. The angle asked for is set aside before
    // _to is replaced.
    Turning::TakeStart();
    _asked = _to;
    _to = {Near(_to.x, _from.x), Near(_to.y, _from.y), Near(_to.z, _from.z)};
  }
  void GoOnward() override {
    Turning::GoOnward();
    // With both equal, the swap in Set changes nothing any more.
    _asked = _to;
  }
  // Only the exact end value is swapped: on the way to 370 the node may get 369, but at the end it
  // gets 10.
  void Set(const Vec3& degrees) override { Turning::Set(degrees == _to ? _asked : degrees); }

  Vec3 _asked;
};

}  // namespace

TweenOf<Vec3> Tween::Rotate(const Ref<Node>& node, Vec3 to, Seconds time, Ease ease) {
  return TweenOf<Vec3>(std::make_unique<ShortTurn>(*node, &Node::rotation, kSetRotation, to, time, ease));
}
TweenOf<Vec3> Tween::Rotate(const Ref<Node>& node, float toAboutZ, Seconds time, Ease ease) {
  return Rotate(node, {0, 0, toAboutZ}, time, ease);
}
// From 0 to 360 this makes a whole turn, where Rotate would find a remainder of 0 and stay.
TweenOf<Vec3> Tween::Turn(const Ref<Node>& node, Vec3 to, Seconds time, Ease ease) {
  return TweenOf<Vec3>(std::make_unique<FullTurn>(*node, &Node::rotation, kSetRotation, to, time, ease));
}
TweenOf<Vec3> Tween::Turn(const Ref<Node>& node, float toAboutZ, Seconds time, Ease ease) {
  return Turn(node, {0, 0, toAboutZ}, time, ease);
}

}  // namespace gems

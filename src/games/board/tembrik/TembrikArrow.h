#pragma once

#include "platform/canvas/Image.h"
#include "platform/tween/Tween.h"

namespace gems {

// Flies towards the target from the player, sticks in it, and falls off after a while.
class TembrikArrow : public Component {
 public:
  static constexpr Seconds kFlight = 350ms, kSticks = 1600ms, kIsGone = 2100ms;

  std::vector<Ref<Image>> arrowWings;

  // To a point on what turns; it is as if it came straight at it. Ends with the hit.
  Task<> Shoot(Node& target, Vec2 point);
  // What follows the hit.
  Task<> StickAndFall(Node& ground);
};

void BuildTembrikArrow(Node& node);

// Watches from the rim, and is glad when an arrow hits well.
class TembrikOwl : public Component {
 public:
  Ref<Image> face;
  Ref<Node> leftWing, rightWing;

  void LookAt(float multiplier);

 private:
  void Rest();
};
TembrikOwl& AddTembrikOwl(Node& parent, const Place& place);

}  // namespace gems

#pragma once

#include <array>

#include "platform/canvas/Image.h"
#include "platform/tween/Sequence.h"

namespace gems {

// The raccoon in the goal: a body, and what turns about its joints.
class Goalkeeper : public Component {
 public:
  static constexpr Seconds kDive = 0.6s, kLies = 0.5s, kGetsUp = 0.4s;
  enum class Face { Idle, Oh, Glad, Sad };
  enum Joint { Head, LeftArm, RightArm, LeftLeg, RightLeg, Tail, kJoints };
  struct Pose {
    Vec2 at;                               // of his middle, from where he stands
    float body = 0;                        // degrees, as all that follow
    std::array<float, kJoints> joints{};
  };

  Ref<Node> body;
  std::array<Ref<Node>, kJoints> joints;
  Ref<Image> head;

  // Waits, and sways a little.
  void Stand();
  void Freeze();
  // Flies with both hands to a point of the goal, lies there for a moment and gets up again. When it is not where
  // the ball goes he finds out on the way.
  void DiveTo(Vec2 at, bool isRightWay);
  // Stays on his feet, for balls that come straight at him.
  void Catch(bool isLow, bool isRightWay);
  void ShowFace(Face face);

  void OnEnable() override { Stand(); }

 private:
  void Take(const Pose& pose);
  void Move(Sequence& motion, Seconds at, const Pose& pose, Seconds time, Ease ease);
  void Play(const Pose& crouched, const Pose& stretched, bool isRightWay);

  Tween _motion;
};

// On his feet at the bottom of the place.
Goalkeeper& AddGoalkeeper(Node& parent, Vec2 at, float scale);

}  // namespace gems

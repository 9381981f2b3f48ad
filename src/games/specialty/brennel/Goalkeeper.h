#pragma once

#include <array>

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/RectMask.h"
#include "platform/tween/Sequence.h"

namespace gems {

// The raccoon in the goal: a body, and what turns about its joints.
class Goalkeeper : public TarvoBehaviour {
 public:
  static constexpr Seconds kDive = 0.6s;  // then he lies for a moment, and gets up
  enum class Face { Idle, Oh, Glad, Sad };
  enum Joint { Head, LeftArm, RightArm, LeftLeg, RightLeg, Tail, kJoints };
  struct Pose {
    Vec2 at;         // of his middle, from where he stands
    float body = 0;  // degrees, as all that follow
    std::array<float, kJoints> joints{};
  };
  struct Part {
    Ref<Image> image;
    std::string name;
  };

  Ref<Node> body;
  std::array<Ref<Node>, kJoints> joints;
  std::vector<Part> parts;  // the head is the last
  Ref<RectMask> ice;

  // Flies with both hands to a point of the goal. Where that is not the ball's he finds out on the way.
  void DiveTo(Vec2 at, bool isRightWay);
  // For balls that come straight at him: jumps, or drops where he stands.
  void Catch(bool isLow, bool isRightWay);
  void ShowFace(Face face);

  void SetFrozen(bool isFrozen);
  // From 0 to 1: the ice goes from the top on.
  void ShowMelted(float share);

  void OnEnable() override;

 private:
  void Stand();
  void Move(Sequence& motion, Seconds at, const Pose& pose, Seconds time, Ease ease);
  void Play(const Pose& stretched, bool isRightWay);
  std::string PictureOf(const std::string& part) const;

  bool _isFrozen = false;
  Tween _motion;
};

// With his middle there.
Goalkeeper& AddGoalkeeper(Node& parent, Vec2 at, float scale);

}  // namespace gems

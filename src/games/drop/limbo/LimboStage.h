#pragma once

#include "platform/canvas/RectMask.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Blocks.h"

namespace gems {

// Embers at the foot of the tube, and sparks that rise from them; the higher the result, the faster.
class RisingSparks : public Component {
 public:
  Ref<Panel> embers;
  float speed = 60;  // units a second

  // A loss: all of it goes dark for a moment.
  void Sink();

  void OnCreate() override;
  void OnUpdate() override;

 private:
  struct Spark {
    Ref<Node> node;
    Ref<Panel> halo, core;
    float x, phase, pace;
  };
  std::vector<Spark> _sparks;
  float _heat = 1;
};

// The ring that the ball has to pass, with the target beside it. It comes down while the result counts up, and
// lies at the ball's height when the result is as high as the target.
class TargetRing : public Component {
 public:
  Ref<Node> farHalf, nearHalf;  // behind and before the ball
  Ref<Text> target;

  float Target() const { return _target; }
  void ShowTarget(float multiplier);
  // Flashes once, when the result passes the target.
  void Follow(float multiplier, float ballHeight);
  // The ball leaves without having reached it.
  void GoOut();
  void Return();

  void OnCreate() override;

 private:
  void MoveTo(float y);
  void Flash();

  float _target = 1, _home = 0, _height = 0;
  bool _isPassed = false;
};

// Where everything of a round stands. The ball is between the far and the near half of the ring.
struct LimboStage {
  Node &ball, &spring, &environment;
  RisingSparks& sparks;
  TargetRing& ring;
};
LimboStage AddLimboStage(Node& parent, const Place& place);

}  // namespace gems

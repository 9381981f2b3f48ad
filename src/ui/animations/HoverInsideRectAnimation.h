#pragma once

#include "platform/tween/Tween.h"

namespace gems {

// Drifts from one point to another inside a rectangle.
class HoverInsideRectAnimation : public Component {
 public:
  Ref<Node> bounds = node().parent();
  Seconds minMoveDuration = 0.8s, maxMoveDuration = 1.6s;
  float edgePadding = 10;
  Ease ease = Ease::InOutSine;

  void StartHover();

  void OnEnable() override { StartHover(); }
  void OnDisable() override { _hovering.Cancel(); }

 private:
  Task<> Hover(CancellationToken token);
  Vec2 AnyPoint() const;

  CancellationSource _hovering;
};

}  // namespace gems

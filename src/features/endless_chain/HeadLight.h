#pragma once

#include "platform/canvas/Graphic.h"
#include "platform/tween/Tween.h"

namespace gems {

// Warms the dark behind the step that can be claimed. Once that has left, its gem stays in the light.
class HeadLight : public Component {
 public:
  Ref<CanvasGroup> group;
  Ref<Node> halos;
  Ref<Node> gem;  // in front of the chain

  void Come();
  void FlareUp();
  void GoOut();

 private:
  Tween _change;
};

HeadLight& AddHeadLight(Node& parent);

}  // namespace gems

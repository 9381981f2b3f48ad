#pragma once

#include "platform/canvas/Graphic.h"
#include "platform/tween/Tween.h"

namespace gems {

// Warms the dark behind the step that can be claimed, and goes out with it.
class HeadLight : public Component {
 public:
  Ref<CanvasGroup> group;
  Ref<Node> halos;

  void Come();
  void FlareUp();
  void GoOut();

 private:
  Tween _change;
};

HeadLight& AddHeadLight(Node& parent);

}  // namespace gems

#pragma once

#include "platform/canvas/Text.h"
#include "platform/tween/Curve.h"

namespace gems {

// Turns something upright, and its text smaller, when there is little room: a number lies across a wide slot
// and stands in a narrow one.
class WidthDrivenRotation : public Component {
 public:
  Ref<Node> referenceRect, targetRect;
  float widthAtMin = 200, widthAtMax = 800;
  float angleAtMinWidth = 90, angleAtMaxWidth = 0;
  int minFontSize = 14, maxFontSize = 36;
  bool inverse = false;  // wide is treated like narrow
  Curve response = Curve::Line();
  Vec3 rotationAxis{0, 0, 1};
  Ref<Text> sizedText;  // may be missing

  void Apply();
};

}  // namespace gems

#pragma once

#include "platform/canvas/Image.h"
#include "platform/tween/Tween.h"

namespace gems {

// A ring that fills clockwise from the top, with a handle that goes with its end.
class CircleFillHandler : public Component {
 public:
  Ref<Image> fillImage;            // filled radially
  Ref<Node> fillTip, fillHandler;  // they turn about the ring's middle

  void FillCircle(float value);
  // Ends with the motion; as cancelled when the ring is gone before.
  Task<> FillAsync(float value, Seconds duration, Ease ease);

 private:
  Tween _fill;
};

}  // namespace gems

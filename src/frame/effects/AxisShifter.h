#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Image.h"
#include "platform/tween/Tween.h"

namespace gems {

// Scrolls a tiled picture along one axis.
class AxisShifter : public TarvoBehaviour {
 public:
  bool isHorizontal = false;
  bool reverseDirection = false;
  Ref<Image> backgroundImage;

  // By so many tiles. Does nothing while it still moves.
  void Shift(Seconds duration, Ease curve, float speed) {
    if (_tween.active()) return;
    _tween = Tween::Offset(backgroundImage, GetVector2(speed), duration, std::move(curve));
  }
  AxisShifter& StopAxis() {
    _tween.Kill();
    return *this;
  }
  AxisShifter& ResetAxis() {
    backgroundImage->offset = {};
    return *this;
  }
  Vec2 GetVector2(float value) const {
    const float along = reverseDirection ? -value : value;
    return isHorizontal ? Vec2{along, 0} : Vec2{0, along};
  }

 private:
  Tween _tween;
};

}  // namespace gems

#pragma once

#include "platform/controls/Control.h"
#include "platform/objects/Delegate.h"

namespace gems {

enum class SliderDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

// A handle that follows the finger along a bar. It is dragged from the press on, so whoever sits beside it
// hears of the press, and of the drag's end whenever the finger lets go.
class Slider : public Control, public ITouchDrag {
 public:
  Ref<Node> handle;  // stands at the value in its parent
  Ref<Node> fill;    // covers its parent from the start to the value
  SliderDirection direction = SliderDirection::LeftToRight;
  bool wholeSteps = false;
  Delegate<float> onChanged;

  float min() const { return _min; }
  float max() const { return _max; }
  // The value is kept inside without notice.
  void SetRange(float min, float max);

  float value() const { return _value; }
  void Set(float value);
  void SetQuietly(float value);

  void OnTouchDown(const Touch& touch) override;
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;
  void OnEnable() override;

 protected:
  bool IsHeld() const override { return true; }

 private:
  bool isVertical() const { return direction >= SliderDirection::BottomToTop; }
  bool isReversed() const {
    return direction == SliderDirection::RightToLeft || direction == SliderDirection::TopToBottom;
  }
  float Share() const;
  float ShareAt(const Touch& touch) const;
  void Follow(const Touch& touch);
  void ShowValue();

  float _min = 0, _max = 1, _value = 0;
  float _grip = 0;  // from the handle's middle to the finger, as a share of the way
};

}  // namespace gems

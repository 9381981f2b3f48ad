#pragma once

#include "platform/canvas/touch/TouchInput.h"
#include "platform/controls/Control.h"

namespace gems {

enum class SliderDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

// A handle that follows the finger along a bar. The finger drags it from the press on, so what sits beside it
// on its node hears of every press, and of the drag's end however short the touch was.
class Slider : public Control, public ITouchDrag, public IDragTaker {
 public:
  Ref<Node> handle;  // stands at the value inside its parent, the bar
  Ref<Node> fill;    // covers its parent from the start to the value
  SliderDirection direction = SliderDirection::LeftToRight;
  bool wholeSteps = false;
  Delegate<float> onChanged;

  float min() const { return _min; }
  float max() const { return _max; }
  // Moves the value inside, if need be, without notice.
  void SetRange(float min, float max);

  float value() const { return _value; }
  void Set(float value);
  void SetQuietly(float value);

  void OnTouchDown(const Touch& touch) override;
  void OnDragBegin(const Touch& /*touch*/) override {}
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& /*touch*/) override {}
  bool CatchMotion(const Touch& /*touch*/) override { return false; }
  DragWish WishFor(const Touch& touch) const override;
  void OnEnable() override;

 protected:
  bool IsHeld() const override { return true; }

 private:
  // Shares of the way from the minimum to the maximum.
  float Share() const;
  float ShareAt(const Touch& touch) const;
  void Follow(const Touch& touch);
  void ShowValue();

  float _min = 0, _max = 1, _value = 0;
  float _grip = 0;  // how far the finger is from the handle's middle that it took
};

}  // namespace gems

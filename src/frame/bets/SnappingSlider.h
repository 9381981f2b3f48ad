#pragma once

#include "platform/canvas/Touch.h"
#include "platform/controls/Slider.h"
#include "platform/tween/Tween.h"
#include "ui/feedback/IFeedbackProvider.h"

namespace gems {

// Makes the slider beside it stick at whole numbers. Between these stops the handle runs ahead of the finger
// to make up for it, and one feels it tick; let go, it settles on the nearest stop.
class SnappingSlider : public Component, public ITouchPress {
 public:
  float resistance = 0.22f;    // it sticks so far on either side of a stop
  float tickInterval = 0.25f;  // from one tick to the next, in stops
  Seconds settleDuration = 0.12s;
  Feedback travelFeedback = Feedback::ButtonClickLight;
  Feedback stopFeedback = Feedback::ButtonClickRigid;

  Delegate<int> StopChanged;     // by the player, as soon as the handle is there
  Delegate<float> ValueChanged;  // with every movement
  Delegate<> DragStarted;

  void Setup(int stopCount, int index);
  // Not while the player drags.
  void SlideTo(int index);
  // As if the player had dragged it there; while he does, nothing.
  void SimulateDrag(float value);

  int StopIndex() const { return _stopIndex; }
  float Value() const { return _value; }
  gems::Slider& Slider() const { return *_slider; }

  void OnCreate() override;
  void OnDisable() override { _settling.Kill(); }
  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch) override;

 private:
  // Where the handle is seen when the finger is at `raw`.
  float Detent(float raw) const;
  void OnSliderValueChanged(float raw);
  void Show(float value);
  void Commit(int stop);
  void Settle(int stop);
  int NearestStop(float value) const;

  Ref<gems::Slider> _slider = Get<gems::Slider>();
  Tween _settling;
  float _value = 0;
  float _travel = 0;  // since the last tick
  int _stopIndex = 0;
  bool _isDragging = false;
};

}  // namespace gems

#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Bodies.h"

namespace gems {

// A bar that fills from the left.
class DynamicProgressBar : public TarvoBehaviour {
 public:
  Ref<Node> container;    // as wide as the full bar
  Ref<Node> fill;         // anchored to the container's left edge
  float rightOffset = 0;  // of the container, stays empty
  Seconds duration = 0.25s;
  Ease ease = Ease::OutSine;

  float progress() const { return _progress; }
  void SetProgress(float value, bool animated) { SetProgressAsync(value, animated).Forget(); }
  // Ends when the bar has arrived, or has been sent somewhere else.
  Task<> SetProgressAsync(float value, bool animated);

 private:
  float _progress = 0;
};

// A well with light in it, for any kind of bar.
void BuildProgressBar(DynamicProgressBar& bar, std::function<Panel::Layers(const Mood&)> light = Bodies::Bar);

}  // namespace gems

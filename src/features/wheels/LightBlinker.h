#pragma once

#include <vector>

#include "platform/canvas/Graphic.h"
#include "platform/objects/Component.h"

namespace gems {

enum class BlinkType { All, OneByOne, ClockWise, OddAndEven };

// Blinks the lamps of a ring in a pattern, until it is told another one.
class LightBlinker : public Component {
 public:
  // In ring order; transparent when they are off.
  std::vector<Ref<CanvasGroup>> lights;

  void BlinkLights(BlinkType type);
  void BlinkLights(BlinkType type, Seconds interval);
  // Stops the fades; every lamp stays as bright as it is.
  void FinalizeTween();

 private:
  int count() const { return static_cast<int>(lights.size()); }
  int Next(int index) const { return (index + 1) % count(); }
  int Previous(int index) const { return (index + count() - 1) % count(); }
  void SetLight(int index, bool isOn);

  Routine BlinkAll(Seconds interval);
  Routine BlinkSequentially(Seconds interval);
  Routine BlinkClockwise(Seconds interval);
  Routine BlinkOddEven(Seconds interval);

  RoutineHandle _pattern;
};

}  // namespace gems

#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Ease.h"
#include "ui/theme/Lettering.h"

namespace gems {

// The counter in the middle: runs up to the result and warms up on the way to the target. A miss lets it go cold.
class LimboMultiplierController : public TarvoBehaviour {
 public:
  Ref<Text> multiplierText;
  Tone winTone = Tone::Value, loseTone = Tone::Lost;

  // Every value that is shown; the result comes last, once.
  Delegate<float> onMultiplierUpdated;

  void PrepareRound();
  void Evaluate(float result, Seconds duration, Ease curve, float target);
  void ShowResultColor(bool isWin);

 private:
  void Show(float multiplier);

  float _target = 1;
};

}  // namespace gems

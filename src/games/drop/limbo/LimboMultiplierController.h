#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Ease.h"

namespace gems {

// The counter in the middle: runs up to the result and takes its colour.
class LimboMultiplierController : public TarvoBehaviour {
 public:
  Ref<Text> multiplierText;
  Color inGameColor = Color::White();
  Color winColor{0, 1, 0, 1};
  Color loseColor{1, 0, 0, 1};

  // Every value that is shown; the result comes last, once.
  Delegate<float> onMultiplierUpdated;

  void PrepareRound();
  void Evaluate(float result, Seconds duration, Ease curve);
  void ShowResultColor(bool isWin);

 private:
  void Show(float multiplier);
};

}  // namespace gems

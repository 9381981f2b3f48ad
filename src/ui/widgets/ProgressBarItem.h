#pragma once

#include <array>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/states/StateBy.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"

namespace gems {

enum class ProgressState { NotPassed, Current, Passed };

// One step of a bar: its number, what it pays, and the side of the coin that decided it.
class ProgressBarItem : public TarvoBehaviour {
 public:
  enum class CoinResultState { None, Head, Tail };

  Ref<Text> indexText, multiplierText;
  StateBy<ProgressState> itemState;
  StateBy<CoinResultState> coinResultState;
  std::array<Ref<Image>, 2> sides;  // of the coin; warm only where the step was passed

  void SetItem(int index, float multiplier, ProgressState state);
  void SetState(ProgressState state);
  void SetCoinResult(CoinResultState result) { coinResultState.Set(result); }
};

void BuildProgressBarItem(Node& item);

}  // namespace gems

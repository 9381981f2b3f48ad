#pragma once

namespace gems {

// How something won is shown. The records of slots store the numbers.
enum class EffectType {
  None = -1,
  Default,
  SlotSmallWin,
  SlotMediumWin,
  SlotBigWin,
  ReactiveAttractMove,
  AttractedArcMove,
  DirectAttractMove,
};

}  // namespace gems

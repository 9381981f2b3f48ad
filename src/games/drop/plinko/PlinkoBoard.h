#pragma once

#include "games/drop/plinko/PlinkoMachine.h"
#include "platform/canvas/Graphic.h"

namespace gems {

// The board on the screen, as large as the parent has room for. What else belongs on it stands in its layers,
// whose origin is the middle of the pegs.
struct PlinkoBoard {
  Node& root;
  PlinkoMachine& machine;
  Graphic& ballGlow;
  Node& amongPegs;   // over the pegs and under the chips
  Node& aboveSlots;  // over all of it
};
PlinkoBoard AddPlinkoBoard(Node& parent);

// A chip that replays its fall, and one that falls by itself.
void BuildRecordedChip(Node& chip);
void BuildFallingChip(Node& chip);

}  // namespace gems

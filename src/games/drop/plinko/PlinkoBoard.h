#pragma once

#include "games/drop/plinko/PlinkoMachine.h"
#include "platform/canvas/Graphic.h"

namespace gems {

// What falls: chips of light, or eggs that tumble from peg to peg.
enum class PlinkoLook { Chips, Eggs };

// The board on the screen, as large as the parent has room for.
struct PlinkoBoard {
  PlinkoLook look;
  Node& root;
  PlinkoMachine& machine;
  Graphic& ballGlow;
  Node& amongPegs;  // over the pegs and under the chips; its origin is their middle
};
PlinkoBoard AddPlinkoBoard(Node& parent, PlinkoLook look);

// For what a gate releases: nobody has recorded its fall.
void BuildFallingChip(Node& chip, PlinkoLook look);

}  // namespace gems

/*
 * Fills a contact world with one chip, the pegs and the slots, and keeps the ids by which callers
 * recognise the chip and its slots in contacts. The caller decides whether the chip falls or is
 * moved.
 */
#include "plinko_paths/PathBoard.h"

namespace gems {

PathBoard::PathBoard(int rows, Motion chipMotion) : geometry{rows} {
  chip = world.Add({.position = BoardGeometry::kSpawner,
                    .shape = Shape::Circle(geometry.ChipRadius()),
                    .motion = chipMotion,
                    .kind = Chip,
                    .fall = kChipFall});

  const Shape pegShape = Shape::Circle(geometry.PegRadius());
  for (int row = 0; row < rows; ++row) {
    const int pegs = BoardGeometry::PegsIn(row);
    // With 8 rows the top row gets (8 - 1 - 0) / 2 = 3 on either side and the last row none.
    const int outerPegs = (rows - 1 - row) / 2;  // on either side
    for (int peg = -outerPegs; peg < pegs + outerPegs; ++peg) {
      const bool isInner = peg >= 0 && peg < pegs;
      world.Add({.position = geometry.Peg(row, peg),
                 .shape = pegShape,
                 .isTrigger = !isInner,
                 .kind = isInner ? Peg : OuterPeg});
    }
  }

  // A recorded chip sinks into its slot instead of bouncing off, so the slots stop nobody.
  const Shape slotShape = Shape::Box(geometry.SlotSize() * kSlotColliderSize);
  // Added in order, so slots[i] is the body of slot i.
  for (int slot = 0; slot < geometry.SlotCount(); ++slot) {
    slots.push_back(
        world.Add({.position = geometry.Slot(slot), .shape = slotShape, .isTrigger = true, .kind = Slot}));
  }
}

}  // namespace gems

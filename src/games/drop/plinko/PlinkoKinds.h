#pragma once

#include <cstdint>

namespace gems {

// Who is who when something touches on the board, and who notices whom. Chips pass through each other.
namespace PlinkoKind {

enum : uint8_t { Peg = 1, Chip, Slot, BonusItem, Gate, Zone, Wall };

constexpr uint32_t Bit(uint8_t kind) { return 1u << kind; }
constexpr uint32_t kNoticedByChips =
    Bit(Peg) | Bit(Slot) | Bit(BonusItem) | Bit(Gate) | Bit(Zone) | Bit(Wall);

}  // namespace PlinkoKind
}  // namespace gems

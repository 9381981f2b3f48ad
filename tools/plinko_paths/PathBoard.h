#pragma once

#include <vector>

#include "games/drop/plinko/BoardGeometry.h"
#include "platform/app/Engine.h"
#include "platform/contacts/ContactWorld.h"

namespace gems {

inline constexpr auto kFixedStep = static_cast<float>(Engine::kFixedStep);

// A board as a chip meets it: the pegs and slots of the game without their looks, and one chip.
struct PathBoard {
  enum Kind : uint8_t {
    Chip,
    Peg,
    OuterPeg,  // fills a square board beside the triangle
    Slot,
    Other,  // for what a user of the board adds
  };

  PathBoard(int rows, Motion chipMotion);

  BoardGeometry geometry;
  ContactWorld world;
  BodyId chip;
  std::vector<BodyId> slots;
};

}  // namespace gems

#pragma once

#include <vector>

#include "platform/draw/Painter.h"

namespace gems {

// Where the steps of the chain stand: in rows from the bottom up, to and fro, so that each is beside the next.
// The path begins with the newest step; the one that can be claimed stands at its end. Around the middle of the
// room.
struct ChainRoom {
  Vec2 size, itemSize, spacing;
  Borders padding;
};
std::vector<Vec2> ChainPositions(const ChainRoom& room, int itemCount);

// Between two steps, pointing to the later one.
struct ArrowSpot {
  Vec2 at;
  float angle = 0;  // degrees
};
std::vector<ArrowSpot> ChainArrows(const std::vector<Vec2>& positions);

}  // namespace gems

#pragma once

#include <initializer_list>

#include "platform/objects/Node.h"

namespace gems {

struct SparkSpot {
  Vec2 at;  // from the middle
  float size;
};
// Sparks around something precious, which flare up in turn.
Node& AddTwinkles(Node& parent, const Place& place, std::initializer_list<SparkSpot> sparks);

}  // namespace gems

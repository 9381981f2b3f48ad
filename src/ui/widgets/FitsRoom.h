#pragma once

#include <algorithm>

#include "platform/objects/Component.h"

namespace gems {

// A picture made of parts, drawn for one size: it keeps its proportions and is as large as its parent has room
// for, up to `largest` times that size.
class FitsRoom : public Component {
 public:
  float largest = 1;

  void OnLateUpdate() override {
    const Vec2 room = node().parent()->Size() / node().Size();
    node().SetScale(std::min({largest, room.x, room.y}));
  }
};

}  // namespace gems

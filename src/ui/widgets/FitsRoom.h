#pragma once

#include <algorithm>

#include "platform/objects/Component.h"

namespace gems {

// A picture made of parts, drawn for one size: it keeps its proportions and is as large as its parent has room
// for, up to `largest` times that size.
class FitsRoom : public Component {
 public:
  float largest = 1;
  float margin = 0;  // to be left free above and below

  void OnLateUpdate() override {
    const Vec2 room = (node().parent()->Size() - Vec2{0, 2 * margin}) / node().Size();
    node().SetScale(std::min({largest, room.x, room.y}));
  }
};

// The ground below such a picture goes on to both edges of the widest window.
inline constexpr float kGroundWidth = 9000;

// For what stands on an edge, so far above the screen's lower one: as large as there is room for below the
// top bar. `size` is that of the picture on a screen of usual length.
inline Node& AddStageOn(float edge, Node& screen, Vec2 size, float largest) {
  constexpr float kTopBar = 160;
  Node& room = screen.AddChild("Room", Stretch{.bottom = edge, .top = kTopBar});
  Node& stage = room.AddChild("Stage", Place{.anchor = {0.5f, 0}, .size = size, .pivot = {0.5f, 0}});
  stage.Add<FitsRoom>().largest = largest;
  return stage;
}

}  // namespace gems

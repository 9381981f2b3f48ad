#pragma once

#include "platform/canvas/Image.h"
#include "platform/tween/Tween.h"

namespace gems {

// The whole road as a bar, with the hen's head where she is and the finish on top.
class RoadDisplay : public Component {
 public:
  Ref<Node> head, way;
  Ref<Image> chickenIconImage;

  // Lanes count from 0; before the first one: -1.
  void Show(int lane, int laneCount);
};
RoadDisplay& AddRoadDisplay(Node& parent, const Place& place);

}  // namespace gems

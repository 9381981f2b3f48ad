#pragma once

#include <vector>

#include "platform/objects/Component.h"

namespace gems {

// Places the children of some layouts at a chosen moment, for those who read the places before the frame ends
// and all layouts run.
class LayoutRebuildTrigger : public Component {
 public:
  std::vector<Ref<Node>> rects;
  int delayFrames = 1;

  // However often it is called meanwhile, it happens once, so many frames after the last call.
  void Trigger();

 private:
  Routine Rebuild();

  RoutineHandle _rebuild;
};

}  // namespace gems

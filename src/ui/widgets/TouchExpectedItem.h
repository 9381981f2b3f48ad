#pragma once

#include <vector>

#include "platform/canvas/Touch.h"
#include "platform/objects/Component.h"
#include "platform/tween/OwnedCall.h"

namespace gems {

// Notices when the player touches something else than what is expected; without expectations never.
class TouchExpectedItem : public Component {
 public:
  // With all that is on them. It is enough that one lies anywhere under the finger.
  std::vector<Ref<Node>> touchExpectedObjects;
  OwnedCall unexpectedTouchEvent;

  void OnEnable() override;

 private:
  void DetectTouch(const Touch& touch);
};

}  // namespace gems

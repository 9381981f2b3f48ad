#pragma once

#include "platform/objects/Component.h"

namespace gems {

// What turns over shows its front or its back, whichever is towards the player.
class CardFaceSwapper : public Component {
 public:
  Ref<Node> front, back;

  void OnLateUpdate() override;
};

}  // namespace gems

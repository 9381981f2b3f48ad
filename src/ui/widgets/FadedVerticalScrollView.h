#pragma once

#include "platform/controls/ScrollView.h"

namespace gems {

// Lets a list fade out where it goes on.
class FadedVerticalScrollView : public Component {
 public:
  Ref<ScrollView> scrollRect;
  Ref<Node> fadeTop, fadeBottom;
  // How much of the list may be hidden there without a fade, as a share of its way.
  float topFadeOffset = 0.01f, bottomFadeOffset = 0.01f;

  // Not only when the player scrolls: lists are also filled and sent to a row.
  void OnLateUpdate() override;
};

}  // namespace gems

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

  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnScrolled(Vec2 position);
};

}  // namespace gems

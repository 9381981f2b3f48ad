#pragma once

#include "platform/canvas/Graphic.h"
#include "platform/controls/ScrollView.h"

namespace gems {

// For lists whose rows all exist: while the player's row lies below the window, a copy of it fades in at the
// lower edge.
class StickyUserRow : public Component {
 public:
  Ref<ScrollView> scrollRect = Get<ScrollView>();
  Ref<Node> userRow;       // in the content
  Ref<Node> pinnedRow;     // its copy, over the list
  float bottomOffset = 0;  // of the copy from the window's edge
  Seconds fadeDuration = 0.12s;

  // Until the row stands so far above the window's lower edge.
  void ScrollToUserBottom(float extraOffset = 0);

  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  void SetPinnedVisible(bool visible);

  bool _pinnedVisible = false;
};

}  // namespace gems

#pragma once

#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Canvas.h"

namespace gems {

// Something small that opens over a part of a screen. Meanwhile a background covers all the rest, except for
// what the popover belongs to.
class BaseOfPopover : public TarvoBehaviour {
 public:
  Ref<Node> background;                   // keeps touches from the screen
  std::vector<Ref<Node>> sortingTargets;  // stay in reach

  void Show();
  void Hide();
  bool IsOnScreen() const { return node().active(); }

  void OnDisable() override;

 private:
  std::vector<Lift> _lifted;  // the targets
};

}  // namespace gems

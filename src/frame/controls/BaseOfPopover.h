#pragma once

#include <optional>
#include <string_view>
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
  // A target above the background, and what its canvas was like before it had to go there.
  struct CanvasRestoreData {
    Ref<Canvas> canvas;
    bool created = false;
    std::string_view layer;
    int order = 0;
    bool ownOrder = true, enabled = true;
  };
  void Lift(Node& target);
  void RestoreCanvases();

  std::vector<CanvasRestoreData> _canvasRestoreData;
};

}  // namespace gems

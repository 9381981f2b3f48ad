/*
 * Brings screens in and out by fading their canvas group, and swells a node for a moment.
 */
#include "ui/theme/Motion.h"

#include "platform/canvas/Graphic.h"
#include "platform/tween/Sequence.h"

namespace gems {

Tween Enter(Node& screen) {
  // The present height is the goal, so the screen must already stand where it belongs.
  const float rest = screen.anchoredPosition().y;
  Sequence enter;
  enter.Append(Tween::Fade(screen.GetOrAdd<CanvasGroup>(), 1, Pace::Enter).From(0));
  enter.Join(Tween::MoveY(screen, rest, Pace::Enter, Ease::OutCubic).From(rest - 40));
  return enter.Unscaled();
}

Tween Leave(Node& screen) { return Tween::Fade(screen.GetOrAdd<CanvasGroup>(), 0, Pace::Leave).Unscaled(); }

Tween Bump(Node& node, float by) {
  CompleteTweens(node);
  return Tween::Scale(node, node.scale() * (1 + by), Pace::Release, Ease::OutFlash).Unscaled();
}

}  // namespace gems

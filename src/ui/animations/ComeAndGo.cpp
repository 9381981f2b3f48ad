/*
 * Adds the animations to the screen's node and hands them to the screen: a fade joined by a rise
 * for coming, a fade alone for going.
 */
#include "ui/animations/ComeAndGo.h"

#include "ui/animations/Animations.h"

namespace gems {

void ComeAndGo(BaseAnimatable& screen, Node& moving, float from, Seconds time) {
  Node& node = screen.node();
  auto& group = node.GetOrAdd<CanvasGroup>();

  auto& appear = node.Add<FadeAnimation>();
  appear.canvasGroup = group;
  appear.duration = Pace::Enter;
  auto& rise = node.Add<MotionAnimation>();
  rise.targetRect = moving;
  rise.fromAnchoredPosition = {0, from};
  rise.isIn = true;
  rise.duration = time;
  rise.ease = Ease::OutCubic;
  appear.flowItems = {{AnimationFlowItem::Join, rise}};
  screen.inAnimation = appear;

  auto& fade = node.Add<FadeAnimation>();
  fade.canvasGroup = group;
  // The default start of 0 would hide the screen at once; without one it fades from its present
  // opacity.
  fade.fromOpacity = {};
  fade.toOpacity = 0;
  fade.duration = Pace::Leave;
  screen.outAnimation = fade;
}

}  // namespace gems

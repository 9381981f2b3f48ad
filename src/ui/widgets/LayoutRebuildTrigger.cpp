/*
 * Waits some frames in a routine, then refreshes those of the listed layouts that still exist and
 * are active.
 */
#include "ui/widgets/LayoutRebuildTrigger.h"

#include "platform/canvas/Layout.h"

namespace gems {

void LayoutRebuildTrigger::Trigger() {
  _rebuild.Stop();
  if (onAir()) _rebuild = StartRoutine(Rebuild());
}

Routine LayoutRebuildTrigger::Rebuild() {
  for (int frame = 0; frame < delayFrames; ++frame) co_yield OneFrame{};
  for (const Ref<Node>& rect : rects) {
    if (rect && rect->activeInHierarchy()) RefreshLayout(*rect);
  }
}

}  // namespace gems

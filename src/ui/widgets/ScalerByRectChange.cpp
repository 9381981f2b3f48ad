/*
 * Keeps a target fitted into this rectangle by scaling it evenly against the size it had when
 * first measured.
 */
#include "ui/widgets/ScalerByRectChange.h"

namespace gems {

void ScalerByRectChange::OnRectChanged() {
  if (_initialTargetSize.x <= 0 || _initialTargetSize.y <= 0) {
    _initialTargetSize = targetScaleRect->Size();
    return;
  }
  // A target of 200 by 100 in a rectangle of 300 by 120 gets 1.2, the smaller of 1.5 and 1.2.
  const Vec2 scale = node().Size() / _initialTargetSize;
  targetScaleRect->SetScale(std::min(scale.x, scale.y));
}

}  // namespace gems

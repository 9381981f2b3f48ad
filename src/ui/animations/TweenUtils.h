#pragma once

#include <vector>

#include "platform/base/Time.h"
#include "platform/tween/Curve.h"

namespace gems::TweenUtils {

// Straight from (0, 0) through the points, which are evenly spaced up to time 1; `maxValue` counts as 1.
Curve GetCustomCurve(const std::vector<float>& points, float maxValue);

// When a curve that never falls reaches the target, if it takes `duration` from its beginning to its end.
Seconds FindInverseEase(const Curve& easeCurve, float normalizedTarget, Seconds duration, float eps = 1e-5f,
                        int maxIter = 24);

}  // namespace gems::TweenUtils

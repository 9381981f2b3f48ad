/*
 * Makes a curve from evenly spaced points, and finds the time at which a curve reaches a value by
 * halving the interval.
 */
#include "ui/animations/TweenUtils.h"

#include <cmath>

namespace gems {

Curve TweenUtils::GetCustomCurve(const std::vector<float>& points, float maxValue) {
  std::vector<Vec2> line{{0, 0}};
  for (float point : points) {
    // The size counts the origin too, so points 5 and 10 with a maximum of 10 become (0.5, 0.5)
    // and (1, 1).
    line.push_back({static_cast<float>(line.size()) / static_cast<float>(points.size()), point / maxValue});
  }
  return Curve::Straight(line);
}

Seconds TweenUtils::FindInverseEase(const Curve& easeCurve, float normalizedTarget, Seconds duration,
                                    float eps, int maxIter) {
  float low = 0, high = 1;
  for (int i = 0; i < maxIter; ++i) {
    const float middle = (low + high) / 2;
    const float value = easeCurve.At(middle);
    // On a straight curve a target of 0.25 tries 0.5, then 0.25, and gives 0.5 s of 2 s.
    if (std::abs(value - normalizedTarget) <= eps) return duration * middle;
    (value < normalizedTarget ? low : high) = middle;
  }
  return duration * ((low + high) / 2);
}

}  // namespace gems

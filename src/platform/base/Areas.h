#pragma once

#include <algorithm>

#include "platform/base/Math.h"

namespace gems {

// What two rectangles have in common. Without anything, it has no width or no height.
inline Rect Common(const Rect& a, const Rect& b) {
  const Vec2 min{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
  return {min, {std::max(min.x, std::min(a.max.x, b.max.x)), std::max(min.y, std::min(a.max.y, b.max.y))}};
}

}  // namespace gems

#pragma once

#include <optional>

#include "platform/base/Math.h"

namespace gems {

// A circle, or a box that never turns, around its own centre. Both are a box with rounded corners, and so is
// their sum: two shapes touch when the centre of one lies in the sum of both around the other. One formula
// therefore serves every pair.
struct Shape {
  Vec2 half;         // half the size of the box; zero for a circle
  float radius = 0;  // of the corners; zero for a box

  static constexpr Shape Circle(float radius) { return {{}, radius}; }
  static constexpr Shape Box(Vec2 size) { return {size * 0.5f, 0}; }

  constexpr Shape operator+(const Shape& o) const { return {half + o.half, radius + o.radius}; }
  constexpr bool operator==(const Shape&) const = default;

  constexpr Rect BoundsAt(Vec2 center) const {
    return Rect::FromCenter(center, (half + Vec2{radius, radius}) * 2);
  }

  constexpr bool Contains(Vec2 p) const { return (p - Core(p)).SquaredLength() <= radius * radius; }

  // The point of the outline nearest to p, and the direction in which the outline faces there.
  struct Side {
    Vec2 point, normal;
  };
  Side NearestSide(Vec2 p) const;

  // The share of the way, from 0 to 1, after which a point that starts at `from` first lies in the shape.
  std::optional<float> FirstTouch(Vec2 from, Vec2 way) const;

 private:
  // The point nearest to p of the box without its rounding.
  constexpr Vec2 Core(Vec2 p) const {
    return {std::clamp(p.x, -half.x, half.x), std::clamp(p.y, -half.y, half.y)};
  }
};

}  // namespace gems

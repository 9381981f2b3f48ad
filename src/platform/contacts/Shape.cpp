#include "platform/contacts/Shape.h"

namespace gems {
namespace {

// When the way enters the circle around the origin, for a start outside of it.
std::optional<float> EnterCircle(Vec2 from, Vec2 way, float radius) {
  const float approach = -Dot(from, way);
  if (approach <= 0) return std::nullopt;
  const float length = way.SquaredLength();
  const float root = approach * approach - length * (from.SquaredLength() - radius * radius);
  if (root < 0) return std::nullopt;
  const float share = (approach - std::sqrt(root)) / length;
  if (share > 1) return std::nullopt;
  return std::max(share, 0.0f);
}

// Narrows [enter, leave] to the share of the way that lies within -half and half on one axis.
bool Clip(float from, float way, float half, float& enter, float& leave) {
  if (way == 0) return std::abs(from) <= half;
  const float toNear = (std::copysign(half, -way) - from) / way;
  const float toFar = (std::copysign(half, way) - from) / way;
  enter = std::max(enter, toNear);
  leave = std::min(leave, toFar);
  return enter <= leave;
}

}  // namespace

Shape::Side Shape::NearestSide(Vec2 p) const {
  const Vec2 core = Core(p);
  const Vec2 out = p - core;
  if (const float distance = out.Length(); distance > 1e-6f) {
    const Vec2 normal = out / distance;
    return {core + normal * radius, normal};
  }
  // Inside the core the shortest way out is straight through the nearest side.
  if (half.x - std::abs(p.x) < half.y - std::abs(p.y)) {
    const float side = std::copysign(1.0f, p.x);
    return {{side * (half.x + radius), p.y}, {side, 0}};
  }
  const float side = std::copysign(1.0f, p.y);
  return {{p.x, side * (half.y + radius)}, {0, side}};
}

std::optional<float> Shape::FirstTouch(Vec2 from, Vec2 way) const {
  if (Contains(from)) return 0.0f;
  float enter = 0, leave = 1;
  if (!Clip(from.x, way.x, half.x + radius, enter, leave)) return std::nullopt;
  if (!Clip(from.y, way.y, half.y + radius, enter, leave)) return std::nullopt;
  // Whoever enters the bounds beside a rounded corner can reach the rest only through that corner's circle.
  const Vec2 at = from + way * enter;
  const Vec2 corner = Core(at);
  if (at.x == corner.x || at.y == corner.y) return enter;
  return EnterCircle(from - corner, way, radius);
}

}  // namespace gems

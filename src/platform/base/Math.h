/*
 * Small value types for plane geometry, with the arithmetic that layout, touch and drawing code
 * can share. Vectors combine into rectangles and are mapped by affine transforms. Nearly
 * everything is constexpr and returns a new value; just the compound assignments of Vec2 change
 * their object. Sizes, ranges and divisors are not checked unless a function says so.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

namespace gems {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kDegToRad = kPi / 180.0f;
constexpr float kRadToDeg = 180.0f / kPi;

struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator*(float k) const { return {x * k, y * k}; }
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator/(float k) const { return {x / k, y / k}; }
  // Works per axis, like the product of two vectors, and does not guard against a zero in the
  // divisor.
  constexpr Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  constexpr Vec2& operator*=(float k) { return *this = *this * k; }
  constexpr bool operator==(const Vec2&) const = default;

  constexpr float SquaredLength() const { return x * x + y * y; }
  float Length() const { return std::sqrt(SquaredLength()); }
  // The zero vector stays zero.
  Vec2 Normalized() const {
    const float length = Length();
    // Lengths up to a millionth count as zero, which avoids dividing by nothing or blowing up
    // rounding noise.
    return length > 1e-6f ? *this / length : Vec2{};
  }
};
constexpr Vec2 operator*(float k, Vec2 v) { return v * k; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
// Positive when b lies counterclockwise from a with y pointing up: (1, 0) and (0, 1) give 1.
constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }

struct Vec3 {
  float x = 0, y = 0, z = 0;

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z) : x(x), y(y), z(z) {}
  constexpr explicit Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

  constexpr Vec2 xy() const { return {x, y}; }
  constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr Vec3 operator*(float k) const { return {x * k, y * k, z * k}; }
  constexpr bool operator==(const Vec3&) const = default;
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

// The y axis points up, so `min` is the lower left corner.
struct Rect {
  Vec2 min, max;

  static constexpr Rect FromSize(Vec2 min, Vec2 size) { return {min, min + size}; }
  static constexpr Rect FromCenter(Vec2 center, Vec2 size) {
    return {center - size * 0.5f, center + size * 0.5f};
  }

  constexpr Vec2 size() const { return max - min; }
  constexpr float width() const { return max.x - min.x; }
  constexpr float height() const { return max.y - min.y; }
  constexpr Vec2 center() const { return (min + max) * 0.5f; }
  constexpr bool Contains(Vec2 p) const {
    // All four edges belong to the rectangle, so a point on the border two neighbours share is in
    // both.
    return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y;
  }
  constexpr bool Overlaps(const Rect& o) const {
    // Strict comparisons: rectangles that merely touch along an edge do not overlap.
    return min.x < o.max.x && o.min.x < max.x && min.y < o.max.y && o.min.y < max.y;
  }
  constexpr Rect Inset(float left, float bottom, float right, float top) const {
    // Negative amounts enlarge it. Amounts larger than the size are not held back and leave min
    // beyond max.
    return {{min.x + left, min.y + bottom}, {max.x - right, max.y - top}};
  }
  constexpr Rect Inset(float all) const { return Inset(all, all, all, all); }
  constexpr bool operator==(const Rect&) const = default;
};

template <typename T>
constexpr T Lerp(T a, T b, float t) {
  // t is not clamped, so an ease that overshoots works: from 10 to 20 at 1.5 gives 25.
  return a + (b - a) * t;
}
constexpr float Clamp01(float t) { return std::clamp(t, 0.0f, 1.0f); }

// A point p maps to (a*x + c*y + tx, b*x + d*y + ty).
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  constexpr Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // The right one is applied first.
  constexpr Affine operator*(const Affine& o) const {
    // Order matters: with a move by 10 on the left and a scale by 2 on the right, x = 3 becomes
    // 16; swapped, it becomes 26.
    return {a * o.a + c * o.b, b * o.a + d * o.b,        a * o.c + c * o.d,
            b * o.c + d * o.d, a * o.tx + c * o.ty + tx, b * o.tx + d * o.ty + ty};
  }
  // Leaves out tx and ty, since a direction or a distance has no position to move.
  constexpr Vec2 Direction(Vec2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }
  constexpr float Determinant() const { return a * d - b * c; }
  // A flattened transform (scale 0, card seen from its edge) has no inverse; it maps everything to the
  // origin.
  constexpr Affine Inverse() const {
    const float det = Determinant();
    // Only an exact zero is caught; a nearly flat transform still gets an inverse, with very large
    // entries.
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    const float k = 1 / det;
    // The last two entries undo the translation after the inverse has turned and scaled it. Scale
    // 2 with tx = 10 gives scale 0.5 with tx = -5, so 16 goes back to 3.
    return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
  }
};

}  // namespace gems

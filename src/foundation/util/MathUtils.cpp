/*
 * Geometry for laying out cards in fans, and a search for the nearest of some values. Both layouts
 * find the angle of the first card of a row with FirstDegree, then step clockwise by a fixed
 * interval and turn each angle into a point with DegreeToVector2. CalculateEllipse1 takes its
 * interval from the caller, while CalculateEllipse derives one for each row through
 * CalculateDegree.
 */
#include "foundation/util/MathUtils.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace gems::MathUtils {
namespace {

constexpr double kTop = 90;

// Where a row of cards begins that is to lie evenly on both sides of the top.
double FirstDegree(int cardCount, float degreeInterval) {
  // The halving drops the remainder on purpose: five cards 10 degrees apart start at 110 and end
  // at 70. Four start at 110 - 5 = 105 and end at 75, with no card at the top itself.
  const double middle = static_cast<double>(degreeInterval) * (cardCount / 2) + kTop;
  return cardCount % 2 == 0 ? middle - degreeInterval / 2 : middle;
}

}  // namespace

float Vector2ToDegree(Vec2 from, Vec2 to) {
  const Vec2 way = to - from;
  // atan2 gives -180 to 180; adding 360 before the remainder turns -90 into 270 and leaves 90 as
  // it was.
  return std::fmod(std::atan2(way.y, way.x) * kRadToDeg + 360, 360.0f);
}

Vec2 DegreeToVector2(double degrees, float radiusX, float radiusY, Vec2 origin) {
  const double angle = degrees * std::numbers::pi / 180;
  return origin +
         Vec2{static_cast<float>(std::cos(angle)) * radiusX, static_cast<float>(std::sin(angle)) * radiusY};
}

CardAngles CalculateDegree(int cardCount, float degLeftPoint, float degRightPoint, float maxDegreeInterval) {
  // Divides by the cards, not by the gaps, which leaves half an interval free at each end. From
  // 120 to 60 degrees, four cards get 15 each and lie at 112.5 down to 67.5.
  const float interval =
      std::min((degLeftPoint - degRightPoint) / static_cast<float>(cardCount), maxDegreeInterval);
  return {interval, FirstDegree(cardCount, interval)};
}

CardPlaces CalculateEllipse1(const EllipseFan& fan) {
  CardPlaces cards;
  double degree = FirstDegree(fan.cardCount, fan.degreeInterval);
  float z = 0;
  for (int i = 0; i < fan.cardCount; ++i) {
    const Vec2 point = DegreeToVector2(degree, fan.radiusX, fan.radiusY, {});
    // The multiplier also scales the start position, not just the spread around it. Taking off
    // `radiusY` brings the top of the ellipse down to `startPos.y`.
    cards.positions.emplace_back((fan.startPos.x + point.x) * fan.xPositionMultiplier,
                                 fan.startPos.y + point.y - fan.radiusY, z);
    cards.rotations.emplace_back(0, 0, point.x * fan.zRotMultiplier);
    degree -= fan.degreeInterval;
    z += fan.cardZOffset;
  }
  return cards;
}

CardPlaces CalculateEllipse(const CircleFan& fan) {
  if (fan.maxCardCountInRow < 1) throw std::invalid_argument("A row must have room for a card.");
  CardPlaces cards;
  if (fan.cardCount <= 0) return cards;

  const float radius = fan.sortRect.x * fan.radiusMultiplier;
  const Vec2 center{fan.startPos.x, fan.startPos.y - radius};
  const Vec2 corner = fan.sortRect / 2;
  // The row may span the angle between the upper corners of a rectangle centred on the origin,
  // wherever `startPos` is.
  const float left = Vector2ToDegree(center, {-corner.x, corner.y});
  const float right = Vector2ToDegree(center, corner);
  const Vec2 top = DegreeToVector2(kTop, radius, radius, center);
  // The angle at the centre that belongs to a sideways step of `distance` from the top: 100 at a
  // radius of 1000 gives about 5.7 degrees.
  const float widest =
      std::abs(Vector2ToDegree(center, top) - Vector2ToDegree(center, top - Vec2{fan.distance, 0}));

  const int perRow = std::min(fan.cardCount, fan.maxCardCountInRow);
  // One is taken off first so that full rows leave no empty one: six cards in rows of three give
  // one row below and three cards in the first, seven give two rows below and one card in the
  // first.
  int rowsBelow = (fan.cardCount - 1) / fan.maxCardCountInRow;
  int leftInRow = fan.cardCount - perRow * rowsBelow;
  CardAngles row = CalculateDegree(leftInRow, left, right, widest);
  float z = fan.startPos.z;
  for (int i = 0; i < fan.cardCount; ++i) {
    if (leftInRow == 0) {
      --rowsBelow;
      leftInRow = perRow;
      row = CalculateDegree(perRow, left, right, widest);
      z -= fan.cardZOffset;
    }
    const Vec2 point = DegreeToVector2(row.degree, radius, radius, center);
    cards.positions.emplace_back(point.x, point.y + static_cast<float>(rowsBelow) * fan.centerOffsetY, z);
    cards.rotations.emplace_back(0, 0, static_cast<float>(row.degree - kTop));
    row.degree -= row.degreeInterval;
    --leftInRow;
  }
  return cards;
}

int GetClosestValueIndex(std::span<const float> values, float targetVal) {
  if (values.empty()) return -1;
  const auto distance = [&](float value) { return std::abs(value - targetVal); };
  return static_cast<int>(std::ranges::min_element(values, {}, distance) - values.begin());
}

float GetClosestValue(std::span<const float> values, float targetVal) {
  // Must come before the lookup, whose -1 for an empty list would be no valid index.
  if (values.empty()) throw std::out_of_range("There is no value to choose from.");
  return values[GetClosestValueIndex(values, targetVal)];
}

float CaclulateHypotenuse(float a, float b) { return std::hypot(a, b); }

}  // namespace gems::MathUtils

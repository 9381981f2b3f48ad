/*
 * Checks the geometry for directions and fanned cards, and the searches for near values and
 * combinations. Angles are in degrees, counted counter-clockwise from the right, so a hand of
 * cards is centred on 90. Card places come back as lists of positions and rotations in card order.
 */
#include "foundation/util/MathUtils.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace gems::MathUtils {
namespace {

TEST(MathUtils, DirectionsAreCountedFromTheRightCounterClockwise) {
  const struct {
    Vec2 to;
    float degree;
  } cases[] = {{{1, 0}, 0}, {{0, 1}, 90}, {{-1, 0}, 180}, {{0, -1}, 270}};
  for (const auto& [to, degree] : cases) {
    EXPECT_FLOAT_EQ(Vector2ToDegree({}, to), degree);
    // Leads back from the angle to the point on a unit circle; sines and cosines need the small
    // tolerance.
    EXPECT_LT(Distance(DegreeToVector2(degree, 1, 1, {}), to), 1e-6f);
  }
}

TEST(MathUtils, CardsAreSpreadAroundTheTop) {
  const CardAngles even = CalculateDegree(4, 150, 30, 20);
  EXPECT_FLOAT_EQ(even.degreeInterval, 20);
  // Four cards have three gaps of 20, 60 in all; half of that to the left of 90 is where the first
  // card stands.
  EXPECT_DOUBLE_EQ(even.degree, 120);

  const CardPlaces odd = CalculateEllipse1({.cardCount = 3,
                                            .degreeInterval = 10,
                                            .radiusX = 100,
                                            .radiusY = 50,
                                            .cardZOffset = 2,
                                            .zRotMultiplier = -1});
  ASSERT_EQ(odd.positions.size(), 3u);
  // The middle card of an odd hand lies at the origin, and the others mirror each other around it.
  EXPECT_NEAR(odd.positions[1].x, 0, 1e-4);
  EXPECT_NEAR(odd.positions[1].y, 0, 1e-4);
  EXPECT_FLOAT_EQ(odd.positions[2].z, 4);
  EXPECT_NEAR(odd.positions[0].x, -odd.positions[2].x, 1e-4);
  EXPECT_LT(odd.positions[0].x, 0);
  EXPECT_GT(odd.rotations[0].z, 0);
}

TEST(MathUtils, TheHighestRowTakesTheRest) {
  const CardPlaces cards = CalculateEllipse({.cardCount = 8,
                                             .distance = 50,
                                             .cardZOffset = 1,
                                             .maxCardCountInRow = 3,
                                             .centerOffsetY = 1000,
                                             .radiusMultiplier = 2,
                                             .sortRect = {600, 200}});
  std::vector<int> rows;
  // Depth falls by cardZOffset, here 1, with each row, so the negated z is the row number.
  for (const Vec3& position : cards.positions) rows.push_back(static_cast<int>(-position.z));
  // Eight cards in rows of three leave two, and they go to row 0, the highest.
  EXPECT_EQ(rows, (std::vector{0, 0, 1, 1, 1, 2, 2, 2}));
  // Rows are 1,000 apart. This row has no middle card, so its two cards lie a little below the top
  // of their arc at 2,000.
  EXPECT_GT(cards.positions[0].y, 1900);
  EXPECT_NEAR(cards.positions[3].y, 1000, 1e-2);
  EXPECT_NEAR(cards.positions[6].y, 0, 1e-2);
  EXPECT_NEAR(cards.positions[6].x - cards.positions[5].x, 50, 0.1);
  EXPECT_NEAR(cards.rotations[6].z, 0, 1e-4);
}

TEST(MathUtils, TheFirstOfTwoEquallyCloseValuesWins) {
  const std::vector<float> values{1, 3, 5};
  // 4 is as far from 3 as from 5, and the earlier index is kept.
  EXPECT_EQ(GetClosestValueIndex(values, 4), 1);
  EXPECT_EQ(GetClosestValue(values, 100), 5);
  EXPECT_EQ(GetClosestValueIndex({}, 4), -1);
  EXPECT_THROW(GetClosestValue({}, 4), std::out_of_range);
}

TEST(MathUtils, CombinationsKeepTheOrderOfTheSource) {
  using Choices = std::vector<std::vector<char>>;
  const std::vector<char> letters{'a', 'b', 'c'};
  EXPECT_EQ(Combinations(letters, 2), (Choices{{'a', 'b'}, {'a', 'c'}, {'b', 'c'}}));
  // There is one way to choose nothing, so the answer holds one empty choice rather than none.
  EXPECT_EQ(Combinations(letters, 0), Choices{{}});
  EXPECT_EQ(Combinations(letters, 4), Choices{});
  EXPECT_EQ(Combinations(letters, -1), Choices{});
}

}  // namespace
}  // namespace gems::MathUtils

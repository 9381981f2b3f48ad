#pragma once

#include <algorithm>
#include <cstddef>
#include <span>
#include <vector>

#include "platform/base/Math.h"

// Angles are degrees, counter-clockwise from the positive x axis: 90 is straight up.
namespace gems::MathUtils {

// The direction from one point to the other, at least 0 and below 360.
float Vector2ToDegree(Vec2 from, Vec2 to);
// The point of an ellipse around `origin`.
Vec2 DegreeToVector2(double degrees, float radiusX, float radiusY, Vec2 origin);

// A row of cards spread around 90 degrees: `degree` is where the first one lies, each next one lies
// `degreeInterval` further down.
struct CardAngles {
  float degreeInterval;
  double degree;
};
CardAngles CalculateDegree(int cardCount, float degLeftPoint, float degRightPoint, float maxDegreeInterval);

// Where each card lies and how it is turned (degrees about the three axes).
struct CardPlaces {
  std::vector<Vec3> positions, rotations;
};

// One row on an ellipse whose top is at the height of `startPos`.
struct EllipseFan {
  int cardCount = 0;
  float degreeInterval = 0;
  float radiusX = 0, radiusY = 0;
  float cardZOffset = 0;
  float zRotMultiplier = 0;  // cards lean in proportion to their distance from the middle
  Vec3 startPos;
  float xPositionMultiplier = 1;
};
CardPlaces CalculateEllipse1(const EllipseFan& fan);

// Rows on arcs of one circle that fits `sortRect`. The first row takes what does not fill a row, and lies
// highest.
struct CircleFan {
  int cardCount = 0;
  float distance = 0;  // between two neighbours, unless the rectangle is too narrow for it
  float cardZOffset = 0;
  int maxCardCountInRow = 1;
  float centerOffsetY = 0;     // from row to row
  float radiusMultiplier = 1;  // the radius in widths of the rectangle
  Vec3 startPos;
  Vec2 sortRect;
};
CardPlaces CalculateEllipse(const CircleFan& fan);

// The first one of several equally close; -1 when there are no values.
int GetClosestValueIndex(std::span<const float> values, float targetVal);
float GetClosestValue(std::span<const float> values, float targetVal);

float CaclulateHypotenuse(float a, float b);

// Every choice of `k` elements: {a, b}, {a, c}, {b, c}.
template <typename T>
std::vector<std::vector<T>> Combinations(const std::vector<T>& elements, int k) {
  std::vector<std::vector<T>> choices;
  if (k < 0 || k > std::ssize(elements)) return choices;
  std::vector<bool> chosen(elements.size());
  std::fill_n(chosen.begin(), k, true);
  do {
    auto& choice = choices.emplace_back();
    for (size_t i = 0; i < elements.size(); ++i) {
      if (chosen[i]) choice.push_back(elements[i]);
    }
  } while (std::prev_permutation(chosen.begin(), chosen.end()));
  return choices;
}

}  // namespace gems::MathUtils

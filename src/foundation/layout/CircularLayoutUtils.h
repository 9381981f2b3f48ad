#pragma once

#include "platform/objects/Node.h"

namespace gems {

struct CircularLayoutLocation {
  Vec2 AnchoredPosition;
  float Angle = 0;
};

// Places things around a circle. Angles are degrees, clockwise from the top: 90 is on the right.
namespace CircularLayoutUtils {

// One of `totalCount` evenly spread places. The coefficient moves all of them on, counted in steps: 0.5 is
// the middle between two.
CircularLayoutLocation GetLocation(int index, int totalCount, float radius, float offsetCoefficient = 0,
                                   float startAngle = 0);
Vec2 GetAnchoredPosition(float angle, float radius);

// How to turn a label so that it points outwards and is never upside down.
float GetReadableRotation(float angle);

// Turned with the circle, its top outwards.
void ApplyTo(Node& rect, const CircularLayoutLocation& location);
void ApplyTo(Node& rect, const CircularLayoutLocation& location, float rotation);

}  // namespace CircularLayoutUtils
}  // namespace gems

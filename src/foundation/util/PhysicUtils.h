#pragma once

#include "platform/contacts/Colliders.h"

namespace gems::PhysicUtils {

// Circles and boxes meet in one point, so the mean of the normals is the normal there.
inline Vec2 GetCollisionAverageNormal(const Touching& collision) { return collision.normal; }

}  // namespace gems::PhysicUtils

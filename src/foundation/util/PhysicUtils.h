#pragma once

#include "platform/contacts/ContactWorld.h"

namespace gems::PhysicUtils {

// Circles and boxes meet in one point, so the mean of the normals is the normal there.
inline Vec2 GetCollisionAverageNormal(const Contact& collision) { return collision.normal; }

}  // namespace gems::PhysicUtils

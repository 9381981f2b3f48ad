#pragma once

#include "platform/objects/Node.h"

namespace gems {

// The screen with the free and the bought fortune wheel.
void BuildWheels(Node& screen);

}  // namespace gems

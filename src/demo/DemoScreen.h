#pragma once

#include "platform/objects/Node.h"

namespace gems {

// Everything that screens are built from, to touch and to look at. Needs no game, profile or configuration.
void BuildDemoScreen(Node& screen);

}  // namespace gems

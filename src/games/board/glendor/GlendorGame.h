/*
 * Declares Glendor's entry points: its kind, and what builds its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind GlendorGame();
void BuildGlendor(Node& screen);

}  // namespace gems

#pragma once

#include "platform/tween/Tween.h"
#include "ui/theme/Theme.h"

namespace gems {

// Screens and popups come from a little lower and go where they are. Both fade their canvas group.
Tween Enter(Node& screen);
Tween Leave(Node& screen);

// Something has arrived there: an amount, a gem, a badge.
Tween Bump(Node& node, float by = 0.06f);

}  // namespace gems

#pragma once

#include "ui/animations/BaseAnimatable.h"
#include "ui/theme/Theme.h"

namespace gems {

// How screens and popups come and go: they fade in while `moving`, such as the card of a popup, rises to its
// place, and fade out where they are.
void ComeAndGo(BaseAnimatable& screen, Node& moving, float from = -40, Seconds time = Pace::Enter);
inline void ComeAndGo(BaseAnimatable& screen) { ComeAndGo(screen, screen.node()); }

}  // namespace gems

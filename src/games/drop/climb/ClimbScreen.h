#pragma once

#include "games/drop/climb/ClimbMenu.h"

namespace gems {

// What the home screens of the games with a climbing multiplier have in common.

// The panel with the button that plays and cashes out. `cashOut` is what it says meanwhile, above what that pays,
// and `lost` what it says when it was too late. The machine has its number already.
VontraGameControlGroup& AddClimbPanel(ClimbMenu& menu, std::string_view cashOut, std::string_view lost);

// The large number at the top.
MultiplierController& AddClimbNumber(Node& screen, PhaseController& phases);

// What has been cashed out; below the number, unless the game has another place for it.
void AddEarning(ClimbMenu& menu, Vec2 at = {0, -462}, float size = Type::Bet.size);

// Fills the width at the foot of the area. `top` is how far it rises above that. Where things stand on it, it goes on
// in wide windows as in a mirror; else it is stretched.
Node& AddClimbGround(Node& area, std::string_view picture, float height, float top, bool isBuiltOn);

}  // namespace gems

#pragma once

namespace gems {

// Asks whether the player wants to link his games account, which keeps his progress on any phone.
void OfferAccountLinking();
// In the games service's own screen, once there is a games account.
void ShowAchievements();

}  // namespace gems

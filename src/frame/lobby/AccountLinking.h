#pragma once

namespace gems {

// Asks whether the player wants to link his games account, which keeps his progress on any phone.
void OfferAccountLinking();

}  // namespace gems

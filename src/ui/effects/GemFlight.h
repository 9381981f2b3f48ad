#pragma once

#include "platform/base/Time.h"

namespace gems {

class Node;

// Gems leave the middle of the node and fly to the balance that the player sees, in front of all that opens
// or closes meanwhile. For what is credited at that moment; the flight itself credits nothing.
void FlyGemsToBalance(Node& from, int count = 8, Seconds interval = 60ms);

}  // namespace gems

#pragma once

namespace gems {

class Node;

// Eight gems leave the middle of the node and fly to the balance that the player sees, in front of all that opens
// or closes meanwhile. For what is credited at that moment; the flight itself credits nothing.
void FlyGemsToBalance(Node& from);

}  // namespace gems

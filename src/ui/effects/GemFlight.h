#pragma once

#include "platform/objects/Node.h"
#include "platform/tasks/Task.h"

namespace gems {

// Gems fly to the balance that the player sees, in front of all that opens or closes meanwhile. For what is
// credited at that moment; the flight itself credits nothing. Ends an interval after the last has set out.
Task<> FlyGemsToBalance(Vec2 from, int count = 8, Seconds interval = 60ms);
// From the middle of the node.
void FlyGemsToBalance(Node& from, int count = 8, Seconds interval = 60ms);
// The same to another place, for gems that the player is yet to collect there.
Task<> GatherGems(Vec2 from, Node& where, int count = 8, Seconds interval = 60ms);

// Some are under way, and none has arrived since they set out.
bool AreGemsAwaited();

}  // namespace gems

#pragma once

#include "platform/objects/Node.h"

namespace gems {

// The sea at night, around the middle of its water line: first what lies behind the boat, then what is before it.
void AddSea(Node& surface);
void AddWaves(Node& surface);
// They grow from the end of the screen.
void AddWeeds(Node& screen);

}  // namespace gems

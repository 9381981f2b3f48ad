#pragma once

namespace gems {

class Node;

// The water's light, and what grows on its ground, so far above the screen's lower edge.
void AddSeabed(Node& screen, float ground);

}  // namespace gems

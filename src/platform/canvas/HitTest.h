#pragma once

#include <vector>

#include "platform/base/Math.h"

namespace gems {

class Node;

// What a finger at this point touches: the frontmost graphic that lets itself be touched, in the order in
// which the scene is drawn. None where there is nothing. Asks the tree as it is now, not as it was last
// drawn.
Node* HitTest(Vec2 canvasPoint);
// All of them, from the front to the back.
std::vector<Node*> HitTestAll(Vec2 canvasPoint);

// Whether the groups above the node (and its own) let its controls react.
bool IsInteractable(const Node& node);

}  // namespace gems

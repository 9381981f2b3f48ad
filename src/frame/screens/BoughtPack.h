#pragma once

#include "platform/draw/Sprite.h"
#include "platform/objects/Node.h"

namespace gems {

// A pack that was just paid for comes forward in its own light and pours its gems into the balance. They are the
// player's already: it asks for nothing and leaves by itself, or with a tap.
void ShowBoughtPack(Node& screen, const Sprite& pack, int64_t gems);

}  // namespace gems

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/Sprite.h"

namespace gems {

// The flags of the world by the two letters of their country. They come with a package of the system; without
// it there are none.
namespace Flags {

// In small letters and alphabetical order.
const std::vector<std::string>& Codes();
// In small or large letters. None for an unknown code, which may be any text.
Sprite Of(std::string_view countryCode);

}  // namespace Flags
}  // namespace gems

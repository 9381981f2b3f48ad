#pragma once

#include <cstdint>
#include <string>

namespace gems {

// A friendly name for somebody who has not chosen one, with the number that makes it unique: the same for the
// same seed, such as "QuietOtter#4821".
std::string PlayerNameFor(uint64_t seed);

}  // namespace gems

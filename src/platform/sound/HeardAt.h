#pragma once

#include <cmath>

namespace gems {

// What plays once is heard at the square of its volume. For those of which it is known how loud they shall be heard:
//
//   FeedbackManager::Provider().Feed(hitSound, {.volume = HeardAt(0.3f)});
inline float HeardAt(float loudness) { return std::sqrt(loudness); }

}  // namespace gems

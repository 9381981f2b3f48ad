#pragma once

#include <chrono>

namespace gems {

// All waits and animations take Seconds, so 0.2s, 500ms and 3s can be written as they are.
using Seconds = std::chrono::duration<float>;
using namespace std::chrono_literals;

}  // namespace gems

#pragma once

#include <string>
#include <string_view>

namespace gems {

// What players call themselves.
namespace DisplayName {

inline constexpr int kLongest = 20;  // characters that can be typed

// False for emoji and the like, which not every font has.
bool CanHold(char32_t character);
// What was typed, in the characters that the cloud takes: "Big Winner!" is "Big_Winner". Nothing may be left.
std::string Cleaned(std::string_view typed);
// A name that came from the cloud, so that it can stand among others: without the number that makes it
// unique, as in "QuietOtter#4821", and without characters that can't be seen.
std::string Shown(std::string_view fromCloud);

}  // namespace DisplayName
}  // namespace gems

#pragma once

#include <string>
#include <string_view>

namespace gems {

// One character at a time. What is no UTF-8 reads as the replacement character U+FFFD.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

}  // namespace gems

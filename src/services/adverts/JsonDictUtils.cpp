/*
 * Reads loosely typed JSON values as text and indents JSON character by character, without parsing
 * it.
 */
#include "services/adverts/JsonDictUtils.h"

#include <stdexcept>

namespace gems {

std::optional<std::string> JsonDictUtils::ToText(const Json& value) {
  if (const std::string* text = value.AsString()) return *text;
  if (const auto flag = value.AsBool()) return *flag ? "True" : "False";
  if (value.AsObject() || value.AsList()) return std::nullopt;
  return value.Text();
}

std::string JsonDictUtils::ToBeautyJSON(std::string_view json) {
  constexpr size_t kIndent = 4;
  std::string text;
  size_t depth = 0;
  bool isInString = false, isEscaped = false;
  const auto beginLine = [&] { text += '\n' + std::string(depth * kIndent, ' '); };
  for (const char c : json) {
    // Taken before the quote flips isInString, so opening and closing quotes both count as plain
    // text.
    const bool isPlain = isInString || c == '"';
    if (c == '"' && !isEscaped) isInString = !isInString;
    // A backslash that is itself escaped escapes nothing, so the quote after two backslashes ends
    // the string.
    isEscaped = c == '\\' && !isEscaped;

    if (!isPlain && (c == '}' || c == ']')) {
      // Checked before the decrement, since an unsigned depth would wrap around.
      if (depth == 0) throw std::out_of_range("More is closed than opened");
      --depth;
      beginLine();
    }
    text += c;
    if (isPlain) continue;
    if (c == '{' || c == '[') ++depth;
    if (c == '{' || c == '[' || c == ',') beginLine();
    if (c == ':') text += ' ';
  }
  return text;
}

}  // namespace gems

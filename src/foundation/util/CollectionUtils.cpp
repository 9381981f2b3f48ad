/*
 * Reads loosely typed JSON values as numbers or truth values for TryConvert. Each function tries
 * the text form first, then the flag, then the number, and returns none when nothing fits, so that
 * the caller's fallback applies.
 */
#include "foundation/util/CollectionUtils.h"

#include <charconv>
#include <cmath>

#include "foundation/util/StringUtils.h"

namespace gems::CollectionUtils {
namespace {

template <typename Number>
std::optional<Number> Parse(const std::string& text) {
  Number number{};
  const char* end = text.data() + text.size();
  const auto [rest, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc{} || rest != end) return std::nullopt;
  return number;
}

}  // namespace

std::optional<int64_t> ToWhole(const Json& value) {
  // A text has to be whole already: "2.5" gives none, though the number 2.5 gives 2.
  if (const std::string* text = value.AsString()) return Parse<int64_t>(*text);
  if (const auto flag = value.AsBool()) return *flag;
  if (const auto whole = value.AsInteger()) return whole;
  const auto real = value.AsDouble();
  // 2^63 is the first double above the range of int64_t, and casting it would be undefined.
  if (!real || std::abs(*real) >= 0x1p63) return std::nullopt;
  return static_cast<int64_t>(std::nearbyint(*real));
}

std::optional<double> ToReal(const Json& value) {
  if (const std::string* text = value.AsString()) return Parse<double>(*text);
  if (const auto flag = value.AsBool()) return *flag;
  return value.AsDouble();
}

std::optional<bool> ToFlag(const Json& value) {
  if (const std::string* text = value.AsString()) {
    std::string word = StringUtils::ToLower(StringUtils::RemoveWhiteSpaces(*text));
    StringUtils::TrimEnd(word, ' ');
    if (word == "true") return true;
    // Just these two words count. The text "1" gives none, while the number 1 is true.
    if (word == "false") return false;
    return std::nullopt;
  }
  if (const auto flag = value.AsBool()) return flag;
  if (const auto number = value.AsDouble()) return *number != 0;
  return std::nullopt;
}

}  // namespace gems::CollectionUtils

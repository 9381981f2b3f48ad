#include "foundation/saving/PrefsUtils.h"

#include <charconv>

namespace gems::PrefsUtils::detail {
namespace {

template <typename Number>
std::optional<Number> Parse(std::string_view text) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

std::optional<Json> Unwrap(std::string_view text) {
  if (text.find("\"d\"") == std::string_view::npos) return std::nullopt;
  try {
    const Json wrapper = Json::Parse(text);
    if (const Json* value = wrapper.Find("d")) return *value;
  } catch (const JsonError&) {
  }
  return std::nullopt;
}

// A key that holds another kind of value gives both fallbacks.
std::optional<int64_t> OldInteger(std::string_view key) {
  const int64_t value = Store::Get().GetInteger(key, 0);
  return value == Store::Get().GetInteger(key, 1) ? std::optional(value) : std::nullopt;
}

std::optional<float> OldFloat(std::string_view key) {
  const float value = Store::Get().GetFloat(key, 0);
  return value == Store::Get().GetFloat(key, 1) ? std::optional(value) : std::nullopt;
}

std::optional<std::string> OldText(std::string_view key) {
  std::string value = Store::Get().GetText(key, "0");
  return value == Store::Get().GetText(key, "1") ? std::optional(std::move(value)) : std::nullopt;
}

std::optional<int64_t> OldLong(std::string_view key) {
  const auto text = OldText(key);
  return text ? Parse<int64_t>(*text) : std::nullopt;
}

std::optional<std::vector<int>> OldList(std::string_view key) {
  const auto text = OldText(key);
  if (!text) return std::nullopt;
  std::vector<int> values;
  for (size_t begin = 0; begin <= text->size();) {
    const size_t end = std::min(text->find(',', begin), text->size());
    if (const auto value = Parse<int>(std::string_view(*text).substr(begin, end - begin)))
      values.push_back(*value);
    begin = end + 1;
  }
  return values;
}

}  // namespace gems::PrefsUtils::detail

#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "foundation/util/CollectionUtils.h"
#include "platform/base/Log.h"

// For JSON that somebody has written by hand.
namespace gems::JsonDictUtils {

// None for objects and lists.
std::optional<std::string> ToText(const Json& value);

// The member as the type asked for. Numbers, texts of numbers and booleans stand for each other; objects and
// lists only for themselves. What does not fit is logged, and the default counts.
template <typename Result>
Result TryToGetOrDefault(const Json& object, std::string_view member, Result defaultValue) {
  const Json* value = object.Find(member);
  if (!value || value->IsNull()) return defaultValue;
  if constexpr (std::same_as<Result, Json::Object>) {
    if (const auto* members = value->AsObject()) return *members;
  } else if constexpr (std::same_as<Result, Json::List>) {
    if (const auto* items = value->AsList()) return *items;
  } else if constexpr (std::same_as<Result, std::string>) {
    if (auto text = ToText(*value)) return *std::move(text);
  } else if constexpr (std::same_as<Result, bool>) {
    if (const auto flag = CollectionUtils::ToFlag(*value)) return *flag;
  } else {
    const auto whole = CollectionUtils::ToWhole(*value);
    if (whole && std::in_range<Result>(*whole)) return static_cast<Result>(*whole);
  }
  LogError("\"{}\" can't be {}", member, value->KindName());
  return defaultValue;
}

// The same JSON with a line for each member and item. Raises std::out_of_range when more is closed than
// opened.
std::string ToBeautyJSON(std::string_view json);

}  // namespace gems::JsonDictUtils

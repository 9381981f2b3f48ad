#pragma once

#include <concepts>
#include <cstdint>
#include <exception>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>

#include "platform/data/Records.h"

namespace gems::CollectionUtils {

// What a value means as a number or a truth value: 2.5 is the whole number 2 and 3.5 is 4, "12" is 12, any
// number but 0 is true. None when it means nothing of the kind.
std::optional<int64_t> ToWhole(const Json& value);
std::optional<double> ToReal(const Json& value);
std::optional<bool> ToFlag(const Json& value);

// The value as the type asked for; the fallback when it has no such form.
template <typename Result>
Result TryConvert(const Json& value, Result fallback) {
  if constexpr (std::same_as<Result, bool>) {
    return ToFlag(value).value_or(fallback);
  } else if constexpr (std::integral<Result>) {
    const auto whole = ToWhole(value);
    return whole && std::in_range<Result>(*whole) ? static_cast<Result>(*whole) : fallback;
  } else if constexpr (std::floating_point<Result>) {
    const auto real = ToReal(value);
    return real ? static_cast<Result>(*real) : fallback;
  } else {
    try {
      return FromJsonValue<Result>(value);
    } catch (const std::exception&) {
      return fallback;
    }
  }
}

// The entry as the type asked for, the default when there is none. Where a text stands for a record or a list
// it is read as JSON; only then a malformed one raises JsonError.
template <typename Result, typename Map>
Result TryGetVariable(const Map& source, const typename Map::key_type& key, Result defaultValue) {
  const auto found = source.find(key);
  if (found == source.end()) return defaultValue;
  const Json& value = found->second;
  if constexpr (std::is_class_v<Result> && !std::same_as<Result, std::string>) {
    if (const std::string* text = value.AsString()) return FromJson<Result>(*text);
  }
  return TryConvert(value, std::move(defaultValue));
}

}  // namespace gems::CollectionUtils

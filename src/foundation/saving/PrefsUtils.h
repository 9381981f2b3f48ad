#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/data/Records.h"
#include "platform/data/Store.h"

namespace gems {

// How everything is kept in the store: as the text {"d":VALUE}, whatever the value is. Older versions stored
// plain numbers and texts; the first read of such a key returns the value and writes it in the new form.
namespace PrefsUtils {

namespace detail {

// The value of {"d":VALUE}; none when the text is not of that form.
std::optional<Json> Unwrap(std::string_view text);

std::optional<int64_t> OldInteger(std::string_view key);
std::optional<int64_t> OldLong(std::string_view key);
std::optional<float> OldFloat(std::string_view key);
std::optional<std::string> OldText(std::string_view key);
std::optional<std::vector<int>> OldList(std::string_view key);

template <typename T>
std::optional<T> ReadOldForm(std::string_view key) {
  const auto as = [](const auto& value) {
    return value ? std::optional<T>(static_cast<T>(*value)) : std::nullopt;
  };
  if constexpr (std::same_as<T, bool>) {
    const auto number = OldInteger(key);
    return number ? std::optional<T>(*number == 1) : std::nullopt;
  } else if constexpr (std::same_as<T, int64_t>) {
    return OldLong(key);
  } else if constexpr (std::integral<T>) {
    return as(OldInteger(key));
  } else if constexpr (std::floating_point<T>) {
    return as(OldFloat(key));
  } else if constexpr (std::same_as<T, std::string>) {
    return OldText(key);
  } else if constexpr (std::same_as<T, std::vector<int>>) {
    return OldList(key);
  } else {
    return std::nullopt;
  }
}

}  // namespace detail

template <typename T>
void SetValue(std::string_view key, const T& value) {
  Json::Object wrapper;
  wrapper.push_back({"d", ToJsonValue(value)});
  Store::Get().SetText(key, Json(std::move(wrapper)).Text());
}

// The default when there is nothing, or nothing that reads as a T.
template <typename T>
T GetValue(std::string_view key, T defaultValue) {
  const Store& store = Store::Get();
  if (!store.Has(key)) return defaultValue;
  if (const auto value = detail::Unwrap(store.GetText(key))) {
    try {
      return FromJsonValue<T>(*value);
    } catch (const JsonError&) {
    }
  }
  if constexpr (std::equality_comparable<T>) {
    const std::optional<T> old = detail::ReadOldForm<T>(key);
    if (old && !(*old == defaultValue)) {
      SetValue(key, *old);
      return *old;
    }
  }
  return defaultValue;
}

inline bool HasKey(std::string_view key) { return Store::Get().Has(key); }
inline void DeleteKey(std::string_view key) { Store::Get().Delete(key); }

}  // namespace PrefsUtils
}  // namespace gems

#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Records.h"
#include "platform/data/Store.h"
#include "platform/tasks/Task.h"

namespace gems {

// How everything is kept in the store: as the text {"d":VALUE}, whatever the value is. Older versions stored
// plain numbers and texts; the first read of such a key returns the value and writes it in the new form.
namespace PrefsUtils {

namespace detail {

// What was written or read in this run; it is not parsed again.
const Json* Known(std::string_view key);
void Remember(std::string_view key, Json value);
// None when the key is not in the new form.
std::optional<Json> Read(std::string_view key);
void Write(std::string_view key, Json value);

// The old form. The default when there is none, also for types that were never stored like that.
bool ReadOld(std::string_view key, bool defaultValue);
int ReadOld(std::string_view key, int defaultValue);
int64_t ReadOld(std::string_view key, int64_t defaultValue);
float ReadOld(std::string_view key, float defaultValue);
std::string ReadOld(std::string_view key, const std::string& defaultValue);
std::vector<int> ReadOld(std::string_view key, const std::vector<int>& defaultValue);
template <typename T>
T ReadOld(std::string_view, const T& defaultValue) {
  return defaultValue;
}

}  // namespace detail

inline bool HasKey(std::string_view key) { return Store::Get().Has(key); }
void DeleteKey(std::string_view key);

template <typename T>
void SetValue(std::string_view key, const T& value) {
  detail::Write(key, ToJsonValue(value));
}

// The default when there is nothing, or nothing that reads as a T. Who asks for another type than earlier in
// this run has made a mistake and gets a JsonError.
template <typename T>
T GetValue(std::string_view key, T defaultValue) {
  if (const Json* known = detail::Known(key)) return FromJsonValue<T>(*known);
  if (!HasKey(key)) return defaultValue;
  if (auto stored = detail::Read(key)) {
    try {
      T value = FromJsonValue<T>(*stored);
      detail::Remember(key, std::move(*stored));
      return value;
    } catch (const JsonError&) {
      return defaultValue;
    }
  }
  if constexpr (std::equality_comparable<T>) {
    T old = detail::ReadOld(key, defaultValue);
    if (old == defaultValue) return defaultValue;
    SetValue(key, old);
    return old;
  } else {
    return defaultValue;
  }
}

// For large documents while the game is running: a worker makes the text, which is then kept as SetValue
// would keep it, unless the key was written or deleted meanwhile.
Task<> Save(std::string key, Json document, CancellationToken token = {});

}  // namespace PrefsUtils
}  // namespace gems

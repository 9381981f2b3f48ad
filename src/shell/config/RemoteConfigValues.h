#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Records.h"

namespace gems {

class Resources;

// What all keys hold at one moment: the values fetched from afar, and under them those that come with the
// app. Copies share the values, and nobody changes them, so a worker may read them too.
class RemoteConfigValues {
 public:
  using Map = std::map<std::string, Json, std::less<>>;

  std::shared_ptr<const Map> remote;  // none until some are active
  std::shared_ptr<const Map> builtIn;

  // The files of resources/config, one for each key. What lies in a folder with the edition's name goes before the
  // shared files: a record member by member, anything else as a whole.
  static Map ReadBuiltIn(const Resources& resources, std::string_view edition);

  // A key without a value gives the default. A value that doesn't fit the type is an error.
  template <typename T>
  T Get(std::string_view key, T defaultValue) const;

  // The key's values, the one that counts first.
  std::vector<const Json*> Find(std::string_view key) const;
  // A remote value holds records and lists as a text. Nothing in it gives the default.
  template <typename T>
  static T Convert(const Json& value, T defaultValue);
};

template <>
std::string RemoteConfigValues::Convert(const Json& value, std::string defaultValue);
template <>
bool RemoteConfigValues::Convert(const Json& value, bool defaultValue);
template <>
int RemoteConfigValues::Convert(const Json& value, int defaultValue);
template <>
int64_t RemoteConfigValues::Convert(const Json& value, int64_t defaultValue);
template <>
double RemoteConfigValues::Convert(const Json& value, double defaultValue);

template <typename T>
T RemoteConfigValues::Convert(const Json& value, T defaultValue) {
  static_assert(!std::is_arithmetic_v<T>, "Values are read as int, int64_t, bool, double, text or record.");
  const std::string* text = value.AsString();
  if (text && text->empty()) return defaultValue;
  const Json record = text ? Json::Parse(*text) : value;
  return record.IsNull() ? defaultValue : FromJsonValue<T>(record);
}

template <typename T>
T RemoteConfigValues::Get(std::string_view key, T defaultValue) const {
  const auto found = Find(key);
  return found.empty() ? defaultValue : Convert(*found.front(), std::move(defaultValue));
}

}  // namespace gems

/*
 * Builds the map of built-in values from files, finds a key's candidates and converts them to
 * simple types. Files are merged while the map is built, whereas a remote value is never merged
 * with a built-in one: Find lists both, and the caller takes the first or tries them in turn.
 */
#include "shell/config/RemoteConfigValues.h"

#include <stdexcept>

#include "foundation/util/CollectionUtils.h"
#include "platform/base/Guard.h"
#include "platform/data/Resources.h"

namespace gems {
namespace {

// Merges only the top level: {"b":3} over {"a":1,"b":2} leaves a at 1 and b at 3, but a record
// inside a member is replaced whole.
void LayOver(Json& below, Json above) {
  const Json::Object *lower = below.AsObject(), *upper = above.AsObject();
  if (lower && upper) {
    Json::Object members = *lower;
    members.insert(members.end(), upper->begin(), upper->end());  // of two with one name the last one counts
    above = std::move(members);
  }
  below = std::move(above);
}

// The files right in a folder, not those of the folders in it.
void ReadFolder(const Resources& resources, const std::string& folder, RemoteConfigValues::Map& values) {
  for (const std::string& path : resources.List(folder)) {
    // In "config", the path "config/limbo/rating.json" leaves "limbo/rating.json" and is skipped;
    // in "config/limbo" it leaves "rating.json", key "rating".
    const std::string_view file = std::string_view(path).substr(folder.size() + 1);
    if (file.find('/') != std::string_view::npos) continue;
    Guarded(path, [&] {
      LayOver(values[std::string(file.substr(0, file.find('.')))], Json::Parse(resources.Read(path)));
    });
  }
}

// The exception is what lets GetUsableConfig move on to the next candidate.
template <typename T>
T Expect(std::optional<T> converted, const Json& value) {
  if (converted) return *converted;
  throw std::invalid_argument("The value " + value.Text() + " does not convert to the type asked for.");
}

}  // namespace

RemoteConfigValues::Map RemoteConfigValues::ReadBuiltIn(const Resources& resources,
                                                        std::string_view edition) {
  Map values;
  ReadFolder(resources, "config", values);
  // Has to come second, since the later file wins.
  ReadFolder(resources, "config/" + std::string(edition), values);
  return values;
}

std::vector<const Json*> RemoteConfigValues::Find(std::string_view key) const {
  std::vector<const Json*> values;
  for (const Map* map : {remote.get(), builtIn.get()}) {
    if (!map) continue;
    const auto found = map->find(key);
    // A remote null counts as no value, so the built-in one comes to the front.
    if (found != map->end() && !found->second.IsNull()) values.push_back(&found->second);
  }
  return values;
}

template <>
std::string RemoteConfigValues::Convert(const Json& value, std::string) {
  // Unlike records, an empty text is returned as it is and doesn't give the default.
  const std::string* text = value.AsString();
  return text ? *text : value.Text();
}

template <>
bool RemoteConfigValues::Convert(const Json& value, bool) {
  return Expect(CollectionUtils::ToFlag(value), value);
}

template <>
int RemoteConfigValues::Convert(const Json& value, int) {
  const int64_t whole = Expect(CollectionUtils::ToWhole(value), value);
  // 3000000000 throws here instead of wrapping to a negative number.
  if (!std::in_range<int>(whole)) throw std::out_of_range(value.Text() + " does not fit into 32 bits.");
  return static_cast<int>(whole);
}

template <>
int64_t RemoteConfigValues::Convert(const Json& value, int64_t) {
  return Expect(CollectionUtils::ToWhole(value), value);
}

template <>
double RemoteConfigValues::Convert(const Json& value, double) {
  return Expect(CollectionUtils::ToReal(value), value);
}

}  // namespace gems

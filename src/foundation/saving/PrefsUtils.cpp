/*
 * Keeps a parsed copy of each key's value beside the text in the store. Write and Save both end in
 * Land, which changes the two together; Save makes its text on a worker first, so numbers decide
 * whether it may still land. The ReadOld functions read the plain forms, which GetValue turns to
 * when Read finds no wrapper.
 */
#include "foundation/saving/PrefsUtils.h"

#include <charconv>
#include <map>
#include <sstream>

#include "platform/base/AppLocal.h"
#include "platform/tasks/Waits.h"

namespace gems::PrefsUtils {
namespace {

struct Key {
  std::optional<Json> value;
  // Writes are numbered when they begin, so that none lands on a younger one.
  uint64_t begun = 0, landed = 0;
};

Key& Find(std::string_view name) {
  auto& keys = AppLocal<std::map<std::string, Key, std::less<>>>();
  const auto found = keys.find(name);
  // The name becomes a string just for a new key. References into a map stay good when others are
  // added.
  return found != keys.end() ? found->second : keys[std::string(name)];
}

void Land(std::string_view name, uint64_t number, Json value) {
  Key& key = Find(name);
  key.landed = number;
  Store::Get().SetText(name, Json(Json::Object{{"d", value}}).Text());
  key.value = std::move(value);
}

template <typename Number>
std::optional<Number> Parse(const std::string& text) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The number has to fill the whole text: "12" is read, while "12x", " 12", an empty text and one
  // out of range give none.
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

void DeleteKey(std::string_view name) {
  Key& key = Find(name);
  // Deleting counts as a write that has landed: with save 3 under way both become 4, and save 3 is
  // dropped when it ends.
  key.landed = ++key.begun;
  key.value.reset();
  Store::Get().Delete(name);
}

Task<> Save(std::string name, Json document, CancellationToken token) {
  // Taken before the wait, so that the order of the calls counts and not the speed of the workers.
  const uint64_t number = ++Find(name).begun;
  std::string text = co_await OnWorker([document = std::move(document)] { return document.Text(); });
  token.ThrowIfCancelled();
  // If save 2 lands before save 1, landed is 2 and save 1 is dropped. In the other order both
  // land, one after the other.
  if (Find(name).landed < number) Land(name, number, std::move(text));
}

namespace detail {

const Json* Known(std::string_view name) {
  const Key& key = Find(name);
  return key.value ? &*key.value : nullptr;
}

// The numbers stay as they are, since nothing is written: a save under way may still land.
void Remember(std::string_view name, Json value) { Find(name).value = std::move(value); }

std::optional<Json> Read(std::string_view name) {
  const std::string text = Store::Get().GetText(name);
  if (text.find("\"d\"") == std::string::npos) return std::nullopt;
  try {
    const Json wrapper = Json::Parse(text);
    const Json* value = wrapper.Find("d");
    return value ? std::optional(*value) : std::nullopt;
  } catch (const JsonError&) {
    // An old plain text may contain "d" by chance. It fails to parse and is then read in the old
    // form.
    return std::nullopt;
  }
}

void Write(std::string_view name, Json value) { Land(name, ++Find(name).begun, std::move(value)); }

bool ReadOld(std::string_view name, bool defaultValue) {
  return Store::Get().GetInteger(name, defaultValue) == 1;
}
int ReadOld(std::string_view name, int defaultValue) {
  return static_cast<int>(Store::Get().GetInteger(name, defaultValue));
}
int64_t ReadOld(std::string_view name, int64_t defaultValue) {
  return Parse<int64_t>(Store::Get().GetText(name)).value_or(defaultValue);
}
float ReadOld(std::string_view name, float defaultValue) { return Store::Get().GetFloat(name, defaultValue); }
std::string ReadOld(std::string_view name, const std::string& defaultValue) {
  return Store::Get().GetText(name, defaultValue);
}

// Numbers between commas. What is none is skipped.
std::vector<int> ReadOld(std::string_view name, const std::vector<int>&) {
  std::istringstream pieces(Store::Get().GetText(name));
  std::vector<int> values;
  for (std::string piece; std::getline(pieces, piece, ',');) {
    // "3,,x,7" gives 3 and 7.
    if (const auto value = Parse<int>(piece)) values.push_back(*value);
  }
  return values;
}

}  // namespace detail
}  // namespace gems::PrefsUtils

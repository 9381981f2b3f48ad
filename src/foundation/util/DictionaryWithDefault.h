#pragma once

#include <unordered_map>
#include <utility>

namespace gems {

// A map that answers `DefaultValue` for what it lacks. Asking adds nothing; use insert_or_assign to set a
// value.
template <typename Key, typename Value>
class DictionaryWithDefault : public std::unordered_map<Key, Value> {
 public:
  explicit DictionaryWithDefault(Value defaultValue = {}) : DefaultValue(std::move(defaultValue)) {}

  Value DefaultValue;

  const Value& operator[](const Key& key) const {
    const auto found = this->find(key);
    return found == this->end() ? DefaultValue : found->second;
  }
};

}  // namespace gems

#pragma once

#include <functional>
#include <string>

#include "platform/data/Json.h"

namespace gems {

// One JSON object under one key of the store: what the player has (owned_products) or has done
// (user_properties). Both are small, so their texts are made and read in a few microseconds where they are
// needed; a save that went through a worker could land after a younger one.
class StoredDocument {
 public:
  explicit StoredDocument(std::string key) : _key(std::move(key)) {}

  // Hands over the members one by one. A document that can't be read, or of which `read` refuses a member by
  // throwing, is kept under another key, since the next save replaces it.
  void Load(const std::function<void(const std::string& name, const Json& value)>& read);
  void Save(Json::Object members);

 private:
  std::string _key;
};

}  // namespace gems

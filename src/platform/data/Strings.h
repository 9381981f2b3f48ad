#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>

#include "platform/base/Current.h"
#include "platform/objects/Delegate.h"

namespace gems {

class Resources;

// The app's texts by key, one table merged from a file per feature: strings/en/mines.json holds
// {"MINE.TAKE": "Take"}. Two files that define the same key are an error that names both.
class StringTable : public Current<StringTable> {
 public:
  explicit StringTable(const Resources& resources, std::string_view language = "en");

  // A missing text shows its key, and is logged once.
  const std::string& Text(std::string_view key);

  // What another language lacks stays English.
  void SetLanguage(std::string_view language);
  const std::string& language() const { return _language; }
  Delegate<> languageChanged;

 private:
  using Texts = std::map<std::string, std::string, std::less<>>;

  Texts Load(std::string_view language) const;

  const Resources& _resources;
  std::string _language;
  Texts _texts;
  std::set<std::string, std::less<>> _missing;
};

}  // namespace gems

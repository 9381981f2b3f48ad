/*
 * Loads all files of a language into one map and fills the gaps with English, so that a lookup
 * needs a single search. Load throws on a key defined twice or a file that isn't an object. Text
 * hands out references into the table, which hold until the language changes.
 */
#include "platform/data/Strings.h"

#include <fmt/core.h>

#include "platform/base/Log.h"
#include "platform/data/Records.h"
#include "platform/data/Resources.h"

namespace gems {

StringTable::StringTable(const Resources& resources, std::string_view language)
    : _resources(resources), _language(language), _texts(Load(language)) {}

StringTable::Texts StringTable::Load(std::string_view language) const {
  Texts texts;
  std::map<std::string_view, const std::string*> definedIn;
  const auto files = _resources.List(fmt::format("strings/{}", language));
  for (const std::string& file : files) {
    try {
      const Json content = Json::Parse(_resources.Read(file));
      if (!content.AsObject()) throw std::runtime_error("expected an object");
      for (const auto& [key, value] : *content.AsObject()) {
        const auto [entry, isNew] = texts.emplace(key, FromJsonValue<std::string>(value));
        if (!isNew)
          throw std::runtime_error(fmt::format("{} is already defined in {}", key, *definedIn[key]));
        // The view must point into texts, because key goes away with content before the next file.
        definedIn[entry->first] = &file;
      }
    } catch (const std::exception& error) {
      throw std::runtime_error(fmt::format("{}: {}", file, error.what()));
    }
  }
  // merge takes over only the keys that texts lacks, so the translation wins.
  if (language != "en") texts.merge(Load("en"));
  return texts;
}

const std::string& StringTable::Text(std::string_view key) {
  if (const auto found = _texts.find(key); found != _texts.end()) return found->second;
  const auto [entry, isNew] = _missing.emplace(key);
  if (isNew) LogWarning("No text for {}", key);
  return *entry;
}

void StringTable::SetLanguage(std::string_view language) {
  if (language == _language) return;
  // Loaded first, so that an error leaves the old texts and language in place.
  _texts = Load(language);
  _language = language;
  languageChanged();
}

}  // namespace gems

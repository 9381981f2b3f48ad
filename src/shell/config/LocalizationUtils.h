#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Format.h"
#include "platform/objects/Component.h"

namespace gems {

// A text of the string table by its key, with what its {0} and {1} stand for.
struct LocalizedString {
  std::string Key;
  std::vector<FormatArgument> Arguments;

  // In the language of this moment.
  std::string Text() const;
};

// Shows such a text in the label beside it, also after a change of language.
class LocalizedText : public Component {
 public:
  void Show(LocalizedString text);

 private:
  void Refresh();

  LocalizedString _text;
};

namespace LocalizationUtils {

// Shows the gem inside a text; stands before amounts.
inline constexpr std::string_view Gem = "<sprite name=\"gem\">";
std::string Gems(int64_t amount);

template <typename... Arguments>
LocalizedString GetStringReference(std::string_view entry, const Arguments&... arguments) {
  return {std::string(entry), {FormatArgument(arguments)...}};
}

template <typename... Arguments>
std::string GetLocalizedString(std::string_view entry, const Arguments&... arguments) {
  return GetStringReference(entry, arguments...).Text();
}

std::vector<std::string> GetLocalizedStrings(const std::vector<std::string>& entries);

}  // namespace LocalizationUtils

// What a screen says: Localized("CONTROLS.PLAY").
template <typename... Arguments>
std::string Localized(std::string_view key, const Arguments&... arguments) {
  return LocalizationUtils::GetLocalizedString(key, arguments...);
}

}  // namespace gems

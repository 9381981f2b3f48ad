/*
 * Turns keys of the string table into text at the moment of the call. A LocalizedText keeps the
 * key and its arguments rather than the finished text, so that Refresh can build it anew when the
 * language changes.
 */
#include "shell/config/LocalizationUtils.h"

#include "foundation/util/NumberUtils.h"
#include "platform/canvas/Text.h"
#include "platform/data/Strings.h"

namespace gems {

std::string LocalizedString::Text() const { return FormatArguments(StringTable::Get().Text(Key), Arguments); }

void LocalizedText::Show(LocalizedString text) {
  _text = std::move(text);
  auto& languageChanged = StringTable::Get().languageChanged;
  // Show may be called again with another text; without this check each call would add one more
  // Refresh.
  if (!languageChanged.Has(*this, &LocalizedText::Refresh))
    languageChanged.Add(*this, &LocalizedText::Refresh);
  Refresh();
}

void LocalizedText::Refresh() { Ref<gems::Text>(Get<gems::Text>())->SetText(_text.Text()); }

std::string LocalizationUtils::Gems(int64_t amount) {
  return std::string(Gem) + NumberUtils::ToValue(amount);
}

std::vector<std::string> LocalizationUtils::GetLocalizedStrings(const std::vector<std::string>& entries) {
  std::vector<std::string> texts;
  for (const std::string& entry : entries) texts.push_back(GetLocalizedString(entry));
  return texts;
}

}  // namespace gems

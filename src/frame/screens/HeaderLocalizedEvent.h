#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Frames.h"

namespace gems {

// The header of a popup whose title is a text of the string table.
class HeaderLocalizedEvent : public TarvoBehaviour {
 public:
  Ref<LocalizedText> titleLocalizedText;

  void SetTitle(LocalizedString title) { titleLocalizedText->Show(std::move(title)); }
};

// Gives the header below it a title that never changes.
class HeaderTitleSetter : public TarvoBehaviour {
 public:
  LocalizedString title;

  void OnCreate() override { GetInChildren<HeaderLocalizedEvent>(true)->SetTitle(title); }
};

HeaderLocalizedEvent& AddHeader(Node& card, const Lettering& type = Type::CardTitle);
void AddHeader(Node& card, std::string_view titleKey, const Lettering& type = Type::CardTitle);

}  // namespace gems

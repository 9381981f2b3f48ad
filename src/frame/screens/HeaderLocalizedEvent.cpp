/*
 * Puts a header with a localized title on a card, to be filled later through the returned
 * component or at once with the text of a key.
 */
#include "frame/screens/HeaderLocalizedEvent.h"

namespace gems {

HeaderLocalizedEvent& AddHeader(Node& card, const Lettering& type) {
  Node& title = Header(card, {}, type).node();
  auto& header = title.parent()->Add<HeaderLocalizedEvent>();
  header.titleLocalizedText = title.Add<LocalizedText>();
  return header;
}

void AddHeader(Node& card, std::string_view titleKey, const Lettering& type) {
  AddHeader(card, type);
  // Goes on the card, not on the header, because it looks for the header among its children.
  card.Add<HeaderTitleSetter>().title = LocalizationUtils::GetStringReference(titleKey);
}

}  // namespace gems

/*
 * Feeds the soft currency balance to the counting label and builds that label in two forms, each
 * from a theme function that returns the node and its text.
 */
#include "ui/widgets/GemDisplay.h"

#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Meters.h"

namespace gems {

int64_t GemDisplay::ResourceValue() const { return Account().SoftCurrencyBalance(); }

void GemDisplay::OnBuyChipButtonClicked() { MenuManager::Navigate(MenuType::Store); }

GemDisplay& AddGemDisplay(Node& parent) {
  const BuildScope scope;
  const auto balance = StoreBalance(parent);
  auto& display = balance.node.Add<GemDisplay>();
  display.displayText = balance.amount;
  balance.store.onClick.Add(display, &GemDisplay::OnBuyChipButtonClicked);
  return display;
}

// Nothing is bound to a click here, so this display doesn't lead to the store.
GemDisplay& AddPopupBalance(Node& parent, const Place& place) {
  const BuildScope scope;
  const auto balance = Balance(parent, place);
  auto& display = balance.node.Add<GemDisplay>();
  display.displayText = balance.amount;
  return display;
}

}  // namespace gems

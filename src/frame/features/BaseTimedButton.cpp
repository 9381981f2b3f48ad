/*
 * Keeps a button that opens a menu in step with player data, machine config and remote config:
 * OnEnable listens for changes of each and then calls UpdateVisibility once for the state it
 * finds. BuildTimedButtonLook has to come before ConfigureLayout, which uses the container and
 * layout element set there.
 */
#include "frame/features/BaseTimedButton.h"

#include "frame/features/OfferButton.h"
#include "shell/config/RemoteConfigManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"

namespace gems {

void BaseTimedButton::OnEnable() {
  Subscribe(&BaseTimedButton::OnPlayerDataUpdated);
  Subscribe(&BaseTimedButton::OnMachineConfigChanged);
  Subscribe(&BaseTimedButton::OnRemoteConfigSynced);
  Hear(RemoteConfigManager::OnConfigChanged(), &BaseTimedButton::OnConfigChanged);
  UpdateVisibility();
}

void BaseTimedButton::ConfigureLayout(bool isContainerActive) {
  // Only the child is switched; the button's own node stays as it is.
  container->SetActive(isContainerActive);
  layoutElement->ignored = !isContainerActive;
}

void BaseTimedButton::OnClick() { MenuManager::Navigate(TargetMenu()); }

void BuildTimedButtonLook(BaseTimedButton& button, std::string_view icon) {
  Node& node = button.node();
  node.SetSize(kOfferButtonSize);
  button.layoutElement = node.GetOrAdd<LayoutElement>();
  button.container = node.AddChild("Container", Stretch{});
  const auto offer = OfferButton(*button.container, Place::Center({}, kOfferButtonSize), icon);
  // The target menu is asked for at the press, not while building.
  offer.button.onClick.Add(button, [&button] { button.OnClick(); });
  button.timerParent = offer.pill;
  button.timerText = offer.text;
}

}  // namespace gems

#include "frame/features/BaseTimedButton.h"

#include "shell/config/RemoteConfigManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"

namespace gems {

void BaseTimedButton::OnEnable() {
  Subscribe(&BaseTimedButton::OnPlayerDataUpdated);
  Subscribe(&BaseTimedButton::OnMachineConfigChanged);
  RemoteConfigManager::OnConfigChanged().Add(*this, &BaseTimedButton::OnConfigChanged);
  UpdateVisibility();
}

void BaseTimedButton::OnDisable() {
  Unsubscribe(&BaseTimedButton::OnPlayerDataUpdated);
  Unsubscribe(&BaseTimedButton::OnMachineConfigChanged);
  RemoteConfigManager::OnConfigChanged().Remove(*this, &BaseTimedButton::OnConfigChanged);
}

void BaseTimedButton::ConfigureLayout(bool isContainerActive) {
  container->SetActive(isContainerActive);
  layoutElement->ignored = !isContainerActive;
}

void BaseTimedButton::OnClick() { MenuManager::Navigate(TargetMenu()); }

void BuildTimedButtonLook(BaseTimedButton& button, std::string_view icon) {
  Node& node = button.node();
  node.SetSize({110, 108});
  button.layoutElement = node.GetOrAdd<LayoutElement>();
  button.container = node.AddChild("Container", Stretch{});
  Plain(*button.container, Place::Center({}, {110, 108}), {.icon = std::string(icon)})
      .onClick.Add(button, [&button] { button.OnClick(); });

  Node& time = AddBody(*button.container, "Time", Place::Bottom({0, -14}, {126, 40}), Panel::kPill, Bodies::Toast);
  button.timerParent = time;
  button.timerText = Label(time, Place::Center({}, {110, 40}), "", Type::Label.Toned(Tone::Ink));
}

}  // namespace gems

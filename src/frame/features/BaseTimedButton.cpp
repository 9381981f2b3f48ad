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
  Button& face = Plain(*button.container, Place::Center({}, {110, 108}), {.icon = std::string(icon)});
  face.onClick.Add(button, [&button] { button.OnClick(); });
  LookOf(face).icon->node().SetAnchoredY(14);

  Node& time =
      AddBody(*button.container, "Time", Place::Bottom({0, -12}, {122, 42}), Panel::kPill, Bodies::LitWell);
  button.timerParent = time;
  button.timerText = Label(time, Place::Center({}, {106, 42}), "", Type::Label.Toned(Tone::Ink));
}

}  // namespace gems

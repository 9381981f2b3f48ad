#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/timer/Timer.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/Text.h"

namespace gems {

// A lobby button that opens a screen, with a countdown on it. While it is hidden its column closes the gap.
class BaseTimedButton : public TarvoBehaviour {
 public:
  // Below the component's own node, which stays active to notice when the time has come.
  Ref<Node> container;
  Ref<LayoutElement> layoutElement;
  Ref<Node> timerParent;
  Ref<Text> timerText;

  virtual MenuType TargetMenu() const = 0;
  virtual void OnClick();

  void OnEnable() override;

 protected:
  // Asked whenever something may have changed.
  virtual void UpdateVisibility() = 0;
  virtual void OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& /*update*/) {}
  virtual void OnTimeOver() { UpdateVisibility(); }

  void ConfigureLayout(bool isContainerActive);

  // Goes on while the button is switched off.
  Timer timer{0, 0, {*this, &BaseTimedButton::OnTimeElapsed}, {*this, [this] { OnTimeOver(); }}};

 private:
  void OnTimeElapsed() { timerText->SetText(timer.ToStringHHDDMM()); }
  void OnConfigChanged() { UpdateVisibility(); }
  void OnMachineConfigChanged(const MachineConfigChangedEvent&) { UpdateVisibility(); }
  void OnRemoteConfigSynced(const RemoteConfigSyncedEvent&) { UpdateVisibility(); }
};

// The looks of one of these, as it stands in the lobby's column. Its own node gets the button's size.
void BuildTimedButtonLook(BaseTimedButton& button, std::string_view icon);

}  // namespace gems

#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/timer/Timer.h"
#include "frame/menu/BaseMainMenu.h"

namespace gems {

// Boards and risks that videos have unlocked are lent: some time after the first one all are locked again, as
// soon as no round is running. Only for games that want it.
class BoardFeatureReset : public TarvoBehaviour {
 public:
  Ref<BaseMainMenu> menu;

  void OnEnable() override;

 private:
  void OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update);
  bool IsAnythingUnlocked() const;
  void StartTimer();
  void OnTimeOver() { ResetAsync().Forget(); }
  Task<> ResetAsync();

  Timer _timer{0, 0, {}, {*this, &BoardFeatureReset::OnTimeOver}};
  bool _isResetting = false;
};

}  // namespace gems

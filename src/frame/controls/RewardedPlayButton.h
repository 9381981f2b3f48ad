#pragma once

#include "foundation/events/EconomyEvents.h"
#include "foundation/timer/Timer.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "platform/canvas/Text.h"
#include "shell/config/LobbyModels.h"

namespace gems {

// Free plays for videos. Each is worth more than the last one; when all are used it takes a while until they
// are offered again. How many there are, and what they are worth, goes with the player's balance. None is offered
// while another waits to be played.
class RewardedPlayButton : public TarvoBehaviour {
 public:
  Ref<BaseRewardedVideoBtn> rewardedVideoComp;  // hidden while there is nothing to offer
  Ref<Text> feeText;
  Ref<Text> noteText;  // what the button is for, or how long it takes until the plays are back

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void UpdateSegment(bool resetUsage);
  void UpdateVisuals();
  void StoreUsage(int remainingCount, int64_t lastUsage);

  void OnInventoryUpdate(const InventoryUpdateEvent& update);
  void OnGameStateChanged(const GameStateChangedEvent&) { UpdateVisuals(); }
  void OnRewardedCompleted(const RewardedVideoShowCompleteArgs& show);
  void OnTimeElapsed();
  void OnTimeOver();

  RewardedPlayModel _model;
  const RewardedPlayBalanceSegment* _segment = nullptr;  // none that has plays
  int64_t _latestFee = 0;                                // what the next play is worth
  Timer _cooldownTimer{
      0, 0, {*this, &RewardedPlayButton::OnTimeElapsed}, {*this, &RewardedPlayButton::OnTimeOver}};
};

// The fee on a video button, with the time that is left below it.
RewardedPlayButton& FreePlayButton(Node& parent, const Place& place);

}  // namespace gems

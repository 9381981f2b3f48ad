#pragma once

#include "frame/bets/BaseBetButton.h"
#include "games/specialty/zanteo/Rider.h"
#include "platform/canvas/Panel.h"

namespace gems {

// The card of a runner, to back him: his portrait, what he pays, and the player's stake.
class RaceBet : public BaseBetButton {
 public:
  Ref<RiderProfileView> profileView;
  Ref<Node> myBetObj, noBet;
  Ref<Panel> betPlate;
  Ref<Text> myBetText;
  Ref<Panel> lead;  // shown while he does; it is warm when the player has backed him
  Delegate<bool> onBacked;

  void UpdateData(int64_t myBet, bool isActive) override;
  void SetHighlighted(bool isHighlighted) override;
  // He has not won: the stake goes cold.
  void ShowLoss();

 private:
  void ToneOdds();
  void ToneStake();

  int64_t _myBet = 0;
  bool _isOpen = true, _isLost = false;
};

RaceBet& AddRaceBet(Node& row, const Place& place, int rider, const ProfileLook& look);

}  // namespace gems

#pragma once

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlayEvents.h"
#include "frame/menu/BaseMainMenu.h"
#include "platform/services/PurchaseService.h"
#include "ui/widgets/BestScorePanel.h"

namespace gems {

// What the home screen does besides its game: leads to the other screens, credits the videos watched on it, and
// tells the leaderboards how the player is doing.
class Lobby : public TarvoBehaviour {
 public:
  Ref<BaseMainMenu> menu;
  Ref<Node> column;
  Ref<Node> removeAdsTooltipParent;
  Ref<Button> storeButton, settingsButton;

  void OnRemoveAdsBtnClicked();

  void OnEnable() override;

 private:
  void OnInventoryUpdate(const InventoryUpdateEvent& update);
  void OnRewardedVideoCompleted(const RewardedVideoCompleteEvent& video);
  void OnPurchaseCompleted(const PurchaseNotice& purchase);
  void SendScoreToLeaderboard();

  double _lastScoreUpdateTime = 0;  // real time, seconds
  int64_t _lastUpdatedScore = 0;
};

// Everything around the game on its home screen: balance, level, settings, the column of buttons that lead to
// rewards, and the offers that come up by themselves. Call it between the backdrop and the game's own parts:
//
//   Backdrop(screen);
//   AddLobby(menu);
//
// `bestScore` is what the player's best round is remembered by.
Lobby& AddLobby(BaseMainMenu& menu,
                BestScorePanel::BestScoreType bestScore = BestScorePanel::BestScoreType::Number);
// A button in the column, below those that are there: for what only one game offers.
Node& AddToLobbyColumn(BaseMainMenu& menu, std::string name);
// For games that don't wait for who looks elsewhere: store and settings stay closed in a round.
void KeepInRound(BaseMainMenu& menu);
// Rounds that videos pay for, in the column.
void AddFreePlay(BaseMainMenu& menu);
// For games that need the place in a round: then only so many buttons are left. Comes after the panel.
void ShortenLobbyColumn(BaseMainMenu& menu, int buttons);

}  // namespace gems

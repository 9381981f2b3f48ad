#pragma once

#include <optional>

#include "foundation/events/Products.h"
#include "foundation/states/StateBy.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/stakes/OpenStakes.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/tween/Tween.h"
#include "ui/menus/BaseMenu.h"
#include "ui/theme/Lettering.h"

namespace gems {

struct RewardedVideoCompleteEvent;

// A chest drops in, and a video opens it. What was in it is the player's, whichever way the popup closes;
// each further chest holds the next reward of the list for the player's balance.
class LuckyChestMenu : public BaseMenu {
 public:
  LuckyChestMenu() { holdsTouches = kSecondTap; }

  enum class ChestState { Closed, Open };

  Ref<Node> ray, chestContainer;
  Ref<AmountText> rewardText;
  Ref<BaseRewardedVideoBtn> rewardedButton;
  Ref<ParticleBurst> fountain;
  StateBy<ChestState> chestStates;

  void Collect();

  gems::MenuType MenuType() const override { return gems::MenuType::LuckyChest; }
  void OnCreate() override;
  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;
  void OnQuit() override { Pay(); }

 private:
  ProductItem NextReward() const;
  void OnRewardedCompleted(const RewardedVideoCompleteEvent& video);
  void OpenChest();
  void Pay();

  void ResetState();
  void PlayChestDropAnimation();
  void PlayChestOpenAnimation();

  std::optional<ProductItem> _currentReward;  // seen, and not yet paid
  OpenStakes::Id _stake = OpenStakes::Id::None;
  bool _isClaimed = false;
  float _restY = 0;
  Tween _currentChestAnimation;
};

void BuildLuckyChest(Node& screen);

}  // namespace gems

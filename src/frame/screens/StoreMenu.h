#pragma once

#include "ui/menus/BaseMenu.h"

namespace gems {

struct PurchaseCompletedEvent;

// Sells gems. Who leaves it with too few for the game is given what is missing.
class StoreMenu : public BaseMenu {
 public:
  Ref<Node> restoreBtn;

  void OnRestoreBtnClicked();

  gems::MenuType MenuType() const override { return gems::MenuType::Store; }
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;
};

// Sells a game without adverts, and closes with the purchase.
class RemoveAdsMenu : public StoreMenu {
 public:
  gems::MenuType MenuType() const override { return gems::MenuType::RemoveAds; }
  void OnEnable() override;

 private:
  void OnPurchaseComplete(const PurchaseCompletedEvent&) { ReturnPreviousMenu(); }
};

void BuildStore(Node& screen);
void BuildRemoveAds(Node& screen);

}  // namespace gems

#pragma once

#include "features/wheels/SlicedWheel.h"
#include "platform/services/PurchaseService.h"
#include "shell/config/InAppProductList.h"

namespace gems {

// Each turn is bought. One that was paid for stays the player's until its gems are collected.
class SpecialWheel : public SlicedWheel {
 public:
  Ref<Node> spinCaption;  // makes room for the price
  Ref<CanvasGroup> spinTouches;
  Ref<Text> priceText;

  WheelType TWheel() const override { return WheelType::Special; }

  void OnPurchaseButtonClicked();

  void OnEnable() override;

 protected:
  const WheelModel& ConfiguredModel() const override;
  void OnReady() override;

 private:
  void UpdateProduct();
  void ShowPrice(const std::string& price);
  void OnPurchaseStarted() { UpdateSpinButton(SpinButtonState::Loading); }
  void OnPurchaseCompleted(const PurchaseNotice& purchase);
  void OnStoreLoaded(bool isLoaded);
  void OnSpinComplete(WheelType);
  void ClaimReward();

  InAppProduct _product;
};

}  // namespace gems

/*
 * Sells and runs the turns of the bought wheel. OnReady() settles what the button offers: a turn
 * the account already holds, a product with its price, or a wait for the store's catalogue. A
 * click then either spins or buys, and a completed purchase starts the turn without a further
 * click. When the turn ends, the reward popup opens, and its callback ends the turn, reports the
 * reward and sets the wheel back to the beginning.
 */
#include "features/wheels/SpecialWheel.h"

#include "foundation/events/EconomyEvents.h"
#include "frame/popups/RewardArgs.h"
#include "services/analytics/AnalyticFactory.h"
#include "services/notifications/InGameNotification.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/PurchaseDelivery.h"
#include "ui/menus/MenuManager.h"

namespace gems {

const WheelModel& SpecialWheel::ConfiguredModel() const { return Configs()->SpecialWheel; }

void SpecialWheel::OnEnable() {
  SlicedWheel::OnEnable();
  // It comes by itself after a free turn, under the finger that has just collected.
  spinTouches->blocksTouches = false;
  // For 0.6 s the button takes no touches, so a second tap meant for the popup can't start a
  // purchase.
  Tween::After(0.6s, {*this, [this] { spinTouches->blocksTouches = true; }}).EndWith(node());
  PurchaseService& store = PurchaseService::Get();
  Hear(store.onPurchaseStarted, &SpecialWheel::OnPurchaseStarted);
  Hear(store.onPurchaseCompleted, &SpecialWheel::OnPurchaseCompleted);
  Hear(store.onCatalogueLoaded, &SpecialWheel::OnStoreLoaded);
  Hear(SpinComplete, &SpecialWheel::OnSpinComplete);
}

void SpecialWheel::OnReady() {
  // A turn the account holds needs no price, so it is offered without waiting for the catalogue.
  // Otherwise OnStoreLoaded() takes over from here.
  if (PurchaseService::Get().IsLoaded() || Account().HasSpecialWheel()) return UpdateProduct();
  UpdateSpinButton(SpinButtonState::WaitResponse);
  PurchaseService::Get().LoadCatalogue();
}

// Also when it did not work: then there is nothing to buy.
void SpecialWheel::OnStoreLoaded(bool) {
  // The catalogue may arrive during a turn, when the button must stay as it is.
  if (uiStates.state() == SpinState::Start) UpdateProduct();
}

void SpecialWheel::UpdateProduct() {
  const auto products = Configs()->ProductList.GetProductsByPlace(ProductPlaces::special_wheel);
  // An empty list leaves the product of the last time in place.
  if (!products.empty()) _product = products.front();
  const bool isPaid = Account().HasSpecialWheel();
  const IAPProductTemplate* offer = PurchaseService::Get().FindProduct(_product.ProductId);
  if (!offer && !isPaid) {
    UpdateSpinButton(SpinButtonState::WaitResponse);
    InGameNotification::AddWithLocalization("NOTIFICATION.NOT_AVAILABLE");
    return OnUnavailable();
  }
  // The offer may be null here, but only with a paid turn, and then it isn't read.
  ShowPrice(isPaid ? "" : offer->FormatedPrice);
  UpdateSpinButton(SpinButtonState::Spin);
}

void SpecialWheel::ShowPrice(const std::string& price) {
  priceText->SetText(price);
  // With a price the caption ends 54 above the lower edge; without one it fills the height.
  spinCaption->SetPlace(Stretch{.bottom = price.empty() ? 0.0f : 54.0f});
}

void SpecialWheel::OnPurchaseButtonClicked() {
  if (IsSpinning()) return;
  if (Account().HasSpecialWheel()) {
    Spin();
  } else {
    PurchaseDelivery::Buy(_product);
  }
}

// The phone's store may report it twice, which brings no second turn.
void SpecialWheel::OnPurchaseCompleted(const PurchaseNotice& purchase) {
  if (uiStates.state() != SpinState::Start) return;
  if (purchase.IsSuccess && purchase.ProductId == _product.ProductId && Account().HasSpecialWheel()) {
    ShowPrice("");
    Spin();
  } else {
    // Also ends the Loading state that OnPurchaseStarted() has set, so a failed purchase can be
    // tried again.
    UpdateSpinButton(SpinButtonState::Spin);
  }
}

// The popup pays the gems however it is left. Only with them the turn is used up.
void SpecialWheel::OnSpinComplete(WheelType) {
  MenuManager::Navigate(MenuType::RewardCollect,
                        RewardArgs{.Rewards = {response().Reward},
                                   .Place = EconomyPlace::SpecialWheel,
                                   .CollectReward = [wheel = Ref<SpecialWheel>(this)](int64_t) {
                                     // The popup may outlast the wheel, hence the check.
                                     if (wheel) wheel->ClaimReward();
                                   }});
}

void SpecialWheel::ClaimReward() {
  // Initialize() has to come last, as the response is still read for the event after EndTurn().
  EndTurn();
  Raise(SpecialWheelSpanEvent{});
  Raise(GemPurchasedEvent{.Items = {response().Reward}, .Place = EconomyPlace::SpecialWheel});
  AnalyticFactory::Instance().FortuneWheelRewardClaimed("special", false);
  Initialize();
}

}  // namespace gems

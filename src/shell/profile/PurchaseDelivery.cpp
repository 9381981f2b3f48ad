#include "shell/profile/PurchaseDelivery.h"

#include <algorithm>
#include <map>
#include <optional>

#include "foundation/events/FeatureEvents.h"
#include "foundation/logging/Logger.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/services/Device.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

// The latest, also when they are finished.
constexpr std::string_view kGrantedPurchases = "granted_purchases";
constexpr size_t kMostRemembered = 100;
constexpr std::string_view kOrders = "ordered_products";

using Ids = std::vector<std::string>;
Ids Granted() { return PrefsUtils::GetValue(kGrantedPurchases, Ids{}); }

using Orders = std::map<std::string, InAppProduct>;
Orders Ordered() { return PrefsUtils::GetValue(kOrders, Orders{}); }

// A paid step of the reward chain has no goods of its own in the store's list.
std::vector<ProductItem> ChainRewards(const std::string& productId) {
  for (const auto& segment : GameConfigs::Instance()->EndlessChainModel.Segments) {
    for (const auto& step : segment.Steps) {
      if (step.ProductId == productId) return step.Rewards;
    }
  }
  return {};
}

// As the player was shown it. What an older version has sold was not noted: it is what it would be now.
std::optional<InAppProduct> FindProduct(const std::string& productId) {
  const Orders orders = Ordered();
  if (const auto order = orders.find(productId); order != orders.end()) return order->second;
  const InAppProduct* listed = GameConfigs::Instance()->ProductList.GetProductById(productId);
  if (!listed) {
    Logger::LogError("Purchase product not exists", LogTags::IAP);
    return std::nullopt;
  }
  InAppProduct product = *listed;
  if (product.Items.empty()) product.Items = ChainRewards(productId);
  return product;
}

}  // namespace

void PurchaseDelivery::Buy(const InAppProduct& product) {
  auto& store = PurchaseService::Get();
  // Before that nothing can be bought, and an earlier purchase may still wait for the goods that are noted.
  if (store.IsLoaded()) {
    Orders orders = Ordered();
    orders[product.ProductId] = product;
    PrefsUtils::SetValue(kOrders, orders);
  }
  store.Buy(product.ProductId);
}

PurchaseDelivery::PurchaseDelivery(AccountViewModel& account) : _account(account) {
  auto& store = PurchaseService::Get();
  store.onPurchaseCompleted.Add(*this, &PurchaseDelivery::OnPurchaseCompleted);
  store.onUnfinishedPurchase.Add(*this, &PurchaseDelivery::OnUnfinishedPurchase);
  Device::Get().onConnectionChanged.Add(*this, &PurchaseDelivery::OnConnectionChanged);
  Observer::Get<EndlessChainItemClaimEvent>().Subscribe(*this, &PurchaseDelivery::OnStepClaimed);
  Observer::Get<GemPurchasedEvent>().Subscribe(*this, &PurchaseDelivery::OnGemsGranted);
}

void PurchaseDelivery::OnPurchaseCompleted(const PurchaseNotice& notice) {
  Logger::LogInfo("OnPurchaseComplete: " + notice.ToString(), LogTags::IAP);
  if (!notice.IsSuccess) return;
  // The phone's store may report it twice.
  const auto isIt = [&](const PaidStep& step) { return step.notice.PurchaseId == notice.PurchaseId; };
  if (std::ranges::count(Granted(), notice.PurchaseId) || std::ranges::any_of(_paidSteps, isIt)) return;
  const auto product = FindProduct(notice.ProductId);
  if (!product) return;
  // What no screen of the store sells is a step of the reward chain. If the app is gone before its credit, the
  // purchase is still open at the next start.
  const bool isStep = product->Places.empty();
  if (isStep) _paidSteps.push_back({notice});
  Raise(PurchaseCompletedEvent{.ProductId = notice.ProductId, .IsSuccess = true});
  if (!isStep) return Deliver(notice, product->Items);
  Scheduler::Get().OnNextUpdate([self = Ref<PurchaseDelivery>(this)] {
    if (self) self->DeliverUnclaimedSteps();
  });
}

void PurchaseDelivery::OnStepClaimed(const EndlessChainItemClaimEvent& claim) {
  for (PaidStep& step : _paidSteps) step.isClaimed |= step.notice.ProductId == claim.ProductId;
}

// The chain was closed, or its time was over, before the player had paid.
void PurchaseDelivery::DeliverUnclaimedSteps() {
  for (const PaidStep& step : std::vector(_paidSteps)) {
    if (!step.isClaimed) OnUnfinishedPurchase(step.notice);
  }
  std::erase_if(_paidSteps, [](const PaidStep& step) { return !step.isClaimed; });
}

void PurchaseDelivery::OnGemsGranted(const GemPurchasedEvent& grant) {
  const auto isIt = [&](const PaidStep& step) { return step.notice.ProductId == grant.ProductId; };
  const auto paid = std::ranges::find_if(_paidSteps, isIt);
  if (paid == _paidSteps.end()) return;
  FinishOnceSaved(paid->notice.PurchaseId);
  _paidSteps.erase(paid);
}

void PurchaseDelivery::OnUnfinishedPurchase(const PurchaseNotice& notice) {
  if (std::ranges::count(Granted(), notice.PurchaseId))
    return PurchaseService::Get().Finish(notice.PurchaseId);
  const auto product = FindProduct(notice.ProductId);
  if (!product) return;
  // It stays open until the configuration knows again what it was for.
  if (product->Items.empty()) return Logger::LogError("Purchase product has no goods", LogTags::IAP);
  Deliver(notice, product->Items);
}

void PurchaseDelivery::Deliver(const PurchaseNotice& notice, const std::vector<ProductItem>& items) {
  _account->inventory()
      .CreateOperation()
      .AddItems(items)
      .WithReason(PurchaseCompletedEvent{.ProductId = notice.ProductId, .IsSuccess = true})
      .WithPlace(EconomyPlace::Purchase)
      .Execute();
  FinishOnceSaved(notice.PurchaseId);
}

// The goods and the note that they were handed over reach the disk together.
void PurchaseDelivery::FinishOnceSaved(const std::string& purchaseId) {
  _account->SaveData(true);
  Ids granted = Granted();
  if (granted.size() >= kMostRemembered) granted.erase(granted.begin());
  granted.push_back(purchaseId);
  PrefsUtils::SetValue(kGrantedPurchases, granted);
  Store::Get().OnCommitted([id = purchaseId] { PurchaseService::Get().Finish(id); });
}

// What was paid for and never delivered comes with the catalogue.
void PurchaseDelivery::OnConnectionChanged(bool isOnline) {
  if (isOnline) PurchaseService::Get().LoadCatalogue();
}

}  // namespace gems

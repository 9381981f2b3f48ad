#include "shell/profile/PurchaseDelivery.h"

#include <algorithm>

#include "foundation/events/FeatureEvents.h"
#include "foundation/logging/Logger.h"
#include "foundation/saving/PrefsUtils.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

constexpr std::string_view kGrantedPurchases = "granted_purchases";  // on disk, not yet finished

using Ids = std::vector<std::string>;
Ids Granted() { return PrefsUtils::GetValue(kGrantedPurchases, Ids{}); }

const InAppProduct* FindProduct(const std::string& productId) {
  const InAppProduct* product = GameConfigs::Instance()->ProductList.GetProductById(productId);
  if (!product) Logger::LogError("Purchase product not exists", LogTags::IAP);
  return product;
}

// A paid step of the reward chain has no goods of its own in the store's list.
std::vector<ProductItem> ChainRewards(const std::string& productId) {
  for (const auto& segment : GameConfigs::Instance()->EndlessChainModel.Segments) {
    for (const auto& step : segment.Steps) {
      if (step.ProductId == productId) return step.Rewards;
    }
  }
  return {};
}

}  // namespace

PurchaseDelivery::PurchaseDelivery(AccountViewModel& account) : _account(account) {
  auto& store = PurchaseService::Get();
  store.onPurchaseCompleted.Add(*this, &PurchaseDelivery::OnPurchaseCompleted);
  store.onUnfinishedPurchase.Add(*this, &PurchaseDelivery::OnUnfinishedPurchase);
  Observer::Get<EndlessChainItemClaimEvent>().Subscribe(*this, &PurchaseDelivery::OnStepClaimed);
  Observer::Get<GemPurchasedEvent>().Subscribe(*this, &PurchaseDelivery::OnGemsGranted);
}

void PurchaseDelivery::OnPurchaseCompleted(const PurchaseNotice& notice) {
  Logger::LogInfo("OnPurchaseComplete: " + notice.ToString(), LogTags::IAP);
  if (!notice.IsSuccess) return;
  const InAppProduct* product = FindProduct(notice.ProductId);
  if (!product) return;
  // What has no goods is a step of the reward chain. If the app is gone before its credit, the purchase is
  // still open at the next start.
  const bool isStep = product->Items.empty();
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
  if (std::ranges::count(Granted(), notice.PurchaseId)) return Finish(notice.PurchaseId);
  const InAppProduct* product = FindProduct(notice.ProductId);
  if (!product) return;
  const auto items = product->Items.empty() ? ChainRewards(notice.ProductId) : product->Items;
  // It stays open until the configuration knows again what it was for.
  if (items.empty()) return Logger::LogError("Purchase product has no goods", LogTags::IAP);
  Deliver(notice, items);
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
  granted.push_back(purchaseId);
  PrefsUtils::SetValue(kGrantedPurchases, granted);
  Store::Get().OnCommitted([self = Ref<PurchaseDelivery>(this), id = purchaseId] {
    if (self) self->Finish(id);
  });
}

void PurchaseDelivery::Finish(const std::string& purchaseId) {
  PurchaseService::Get().Finish(purchaseId);
  Ids granted = Granted();
  std::erase(granted, purchaseId);
  PrefsUtils::SetValue(kGrantedPurchases, granted);
}

}  // namespace gems

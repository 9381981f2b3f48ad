#include "shell/profile/PurchaseDelivery.h"

#include <algorithm>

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
}

void PurchaseDelivery::OnPurchaseCompleted(const PurchaseNotice& notice) {
  Logger::LogInfo("OnPurchaseComplete: " + notice.ToString(), LogTags::IAP);
  if (!notice.IsSuccess) return;
  const InAppProduct* product = FindProduct(notice.ProductId);
  if (!product) return;
  Raise(PurchaseCompletedEvent{.ProductId = notice.ProductId, .IsSuccess = true});
  // The chain credits its paid step when the player takes it. If the app is gone before, the purchase is still
  // open at the next start.
  if (!product->Items.empty()) Deliver(notice, product->Items);
}

void PurchaseDelivery::OnUnfinishedPurchase(const PurchaseNotice& notice) {
  if (std::ranges::count(Granted(), notice.PurchaseId)) return Finish(notice.PurchaseId);
  const InAppProduct* product = FindProduct(notice.ProductId);
  if (!product) return;
  Deliver(notice, product->Items.empty() ? ChainRewards(notice.ProductId) : product->Items);
}

void PurchaseDelivery::Deliver(const PurchaseNotice& notice, const std::vector<ProductItem>& items) {
  _account->inventory()
      .CreateOperation()
      .AddItems(items)
      .WithReason(PurchaseCompletedEvent{.ProductId = notice.ProductId, .IsSuccess = true})
      .WithPlace(EconomyPlace::Purchase)
      .Execute();
  // The goods and the note that they were handed over reach the disk together.
  _account->SaveData(true);
  Ids granted = Granted();
  granted.push_back(notice.PurchaseId);
  PrefsUtils::SetValue(kGrantedPurchases, granted);
  Store::Get().OnCommitted([self = Ref<PurchaseDelivery>(this), id = notice.PurchaseId] {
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

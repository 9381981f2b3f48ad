/*
 * Plays the app store: it loads a catalogue of the registered products, asks the player through
 * PhoneDialogs and keeps what is paid for until it is finished. Buy leads through BuyAsync to
 * AskPlayer, which records a purchase before success is announced; Finish takes it off the record.
 * _unfinished is what gets saved in the Store, while _toOffer holds purchases of earlier runs not
 * yet offered in this one. ServiceSwitches can make the catalogue or a payment fail.
 */
#include "platform/services/PurchaseService.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <utility>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/data/Records.h"
#include "platform/data/Resources.h"
#include "platform/data/Store.h"
#include "platform/services/PhoneDialogs.h"
#include "platform/services/ServiceSwitches.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr std::string_view kUnfinished = "purchases.unfinished";
constexpr Seconds kLoadTime = 500ms;
constexpr const char *kNoNetwork = "NetworkUnavailable", *kNoProduct = "ProductUnavailable";

// What the makers of the app have told the app store about their products.
struct Offer {
  std::string title;
  double price = 0;
  void Visit(auto& f) {
    f("title", title);
    f("price", price);
  }
};

std::vector<IAPProductTemplate> ReadCatalogue(const std::vector<std::string>& productIds) {
  const auto offers = FromJson<std::map<std::string, Offer>>(Resources::Get().Read("services/app_store"));
  std::vector<IAPProductTemplate> products;
  // Products keep the order of registration. An id without an offer is left out, so FindProduct
  // answers null for it.
  for (const std::string& id : productIds) {
    const auto found = offers.find(id);
    if (found == offers.end()) {
      LogWarning("The app store doesn't know \"{}\"", id);
      continue;
    }
    const Offer& offer = found->second;
    products.push_back({.Title = offer.title,
                        .FormatedPrice = fmt::format("€{:.2f}", offer.price),
                        .CurrencyCode = "EUR",
                        .ProductId = id,
                        .Price = offer.price,
                        .StoreName = "AppStore"});
  }
  return products;
}

}  // namespace

std::string IAPProductTemplate::ToString() const {
  return fmt::format(
      "[IAPProductTemplate: Title={}, FormatedPrice={}, CurrencyCode={}, ProductId={}, Price={}, Tax={}, "
      "StoreName={}]",
      Title, FormatedPrice, CurrencyCode, ProductId, Price, Tax, StoreName);
}

bool PurchaseNotice::HasOpenedStore() const {
  // AskPlayer must use these same constants for failures that come before the dialog. A cancelled,
  // declined or successful purchase gives true.
  return FailedReason != kNoNetwork && FailedReason != kNoProduct;
}

std::string PurchaseNotice::ToString() const {
  return fmt::format("[PurchaseNotice: IsSuccess={}, ProductId={}, FailedReason={}]", IsSuccess, ProductId,
                     FailedReason);
}

PurchaseService::PurchaseService() {
  const std::string saved = Store::Get().GetText(kUnfinished);
  if (!saved.empty()) Guarded(kUnfinished, [&] { _unfinished = FromJson<std::vector<Purchase>>(saved); });
  // Purchases of this run go into _unfinished alone, so it takes a later run to offer them again.
  _toOffer = _unfinished;
}

// ---------------------------------------------------------------- what there is to buy

void PurchaseService::Register(std::string_view productId) {
  if (std::ranges::find(_registered, productId) != _registered.end()) return;
  _registered.emplace_back(productId);
  // Configuration that came late sells something new.
  if (_loaded) LoadCatalogue(true);
}

void PurchaseService::LoadCatalogue(bool force) {
  if (_loading || (_loaded && !force)) return;
  _loading = true;
  LoadAsync().Forget();
}

Task<> PurchaseService::LoadAsync() {
  // _registered is read after this wait, so an id registered meanwhile is still part of this load.
  co_await RealDelay(kLoadTime);
  const ServiceSwitches& world = ServiceSwitches::Get();
  const bool works = !world.offline && world.purchases != PurchaseTrouble::NoCatalogue &&
                     Guarded("The app store's catalogue", [this] { _products = ReadCatalogue(_registered); });
  // Cleared before the notice, so that a handler can start another load.
  _loading = false;
  // A failed reload leaves the service loaded, with the products it had.
  _loaded = _loaded || works;
  onCatalogueLoaded(works);
  if (works) OfferUnfinished();
}

const IAPProductTemplate* PurchaseService::FindProduct(std::string_view productId) const {
  const auto found = std::ranges::find(_products, productId, &IAPProductTemplate::ProductId);
  // Points into _products, so it is good until the next load replaces them.
  return found == _products.end() ? nullptr : &*found;
}

// ---------------------------------------------------------------- buying

void PurchaseService::Buy(const std::string& productId) {
  // exchange sets the flag and tells what it was: a second call while a purchase is open ends
  // here, without a notice.
  if (!std::exchange(_buying, true)) BuyAsync(productId).Forget();
}

Task<> PurchaseService::BuyAsync(std::string productId) {
  co_await NextFrame();
  onPurchaseStarted();
  const PurchaseNotice notice = co_await AskPlayer(productId);
  // Free again before the notice, so that a handler can start the next purchase.
  _buying = false;
  onPurchaseCompleted(notice);
}

Task<PurchaseNotice> PurchaseService::AskPlayer(std::string productId) {
  co_await NextFrame();
  const auto failed = [&](const char* reason) {
    return PurchaseNotice{.ProductId = productId, .FailedReason = reason};
  };
  const ServiceSwitches& world = ServiceSwitches::Get();
  if (world.offline) co_return failed(kNoNetwork);
  const IAPProductTemplate* product = FindProduct(productId);
  if (!product) co_return failed(kNoProduct);

  // The dialog gets copies of the texts. product must not be used after this wait, as a reload may
  // have replaced the list it points into.
  const int answer = co_await PhoneDialogs::Get().Ask(
      {product->Title, product->FormatedPrice + ". No real money is taken.", {"Buy", "Cancel"}});
  if (answer != 0) co_return failed("UserCancelled");
  if (world.purchases == PurchaseTrouble::Declined) co_return failed("PaymentDeclined");

  // Its own generator: in a replayed run two purchases would else have the same id.
  const Purchase purchase{Random().Guid(), productId};
  _unfinished.push_back(purchase);
  // Saved before success is told: if the app ends before Finish, the next run reads the purchase
  // back and offers it.
  SaveUnfinished();
  co_return PurchaseNotice{.ProductId = productId, .IsSuccess = true, .PurchaseId = purchase.id};
}

// ---------------------------------------------------------------- what is paid for

void PurchaseService::Finish(std::string_view purchaseId) {
  const auto isIt = [&](const Purchase& purchase) { return purchase.id == purchaseId; };
  // Taken from this list too, else a later RestorePurchases would offer what is already finished.
  std::erase_if(_toOffer, isIt);
  if (std::erase_if(_unfinished, isIt) > 0) SaveUnfinished();
}

void PurchaseService::SaveUnfinished() const { Store::Get().SetText(kUnfinished, ToJson(_unfinished)); }

void PurchaseService::RestorePurchases() {
  // Before the first load there is nothing to do here, as LoadAsync makes the offer itself.
  if (_loaded) Scheduler::Get().OnNextUpdate([this] { OfferUnfinished(); });
}

void PurchaseService::OfferUnfinished() {
  // With nobody listening the list stays as it is, so a later call can still offer it.
  if (onUnfinishedPurchase.empty()) return;
  // The list is emptied before the loop: a purchase is offered once in a run, and a handler that
  // calls Finish doesn't change the list being walked.
  for (const Purchase& purchase : std::exchange(_toOffer, {})) {
    onUnfinishedPurchase({.ProductId = purchase.productId, .IsSuccess = true, .PurchaseId = purchase.id});
  }
}

}  // namespace gems

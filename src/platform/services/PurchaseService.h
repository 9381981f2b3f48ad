#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/AppLocal.h"
#include "platform/objects/Delegate.h"
#include "platform/tasks/Task.h"

namespace gems {

// A product as the phone's app store sells it.
struct IAPProductTemplate {
  std::string Title, FormatedPrice, CurrencyCode, ProductId;
  double Price = 0;
  float Tax = 0;
  std::string StoreName;

  std::string ToString() const;
};

struct PurchaseNotice {
  std::string ProductId;
  bool IsSuccess = false;
  std::string FailedReason;  // empty on success
  std::string PurchaseId;    // of a successful one

  // False when the player was not even asked.
  bool HasOpenedStore() const;

  // For logs, so without the purchase's id.
  std::string ToString() const;
};

// Sells things for real money, or would. Everything sold can be bought again and again.
//
// The player has paid when a purchase succeeds, so it must not get lost: it stays unfinished until the app
// has stored what was bought and says so with Finish. Unfinished purchases survive the app, and are offered
// again after the first load of the catalogue in each run. All notices come on the main thread, in a later
// frame.
class PurchaseService {
 public:
  static PurchaseService& Get() { return AppLocal<PurchaseService>(); }
  PurchaseService();

  // Says what the app sells. A known id changes nothing.
  void Register(std::string_view productId);

  // Does nothing while it is loading, or when it is loaded and not forced.
  void LoadCatalogue(bool force = false);
  bool IsLoaded() const { return _loaded; }
  Delegate<bool> onCatalogueLoaded;  // whether it worked

  // None when the app store doesn't know it, or the catalogue is not loaded.
  const IAPProductTemplate* FindProduct(std::string_view productId) const;

  // Asks the player. Ignored while another purchase is open.
  void Buy(const std::string& productId);
  Delegate<> onPurchaseStarted;
  Delegate<const PurchaseNotice&> onPurchaseCompleted;

  // Paid for earlier and never finished. For whoever grants products, and for nobody else: it is not news.
  Delegate<const PurchaseNotice&> onUnfinishedPurchase;
  void Finish(std::string_view purchaseId);
  // What can be bought again and again needs no restoring; this offers what is still unfinished.
  void RestorePurchases();

 private:
  struct Purchase {
    std::string id, productId;
    void Visit(auto& f) {
      f("id", id);
      f("product_id", productId);
    }
  };

  Task<> LoadAsync();
  Task<> BuyAsync(std::string productId);
  Task<PurchaseNotice> AskPlayer(std::string productId);
  void OfferUnfinished();
  void SaveUnfinished() const;

  std::vector<std::string> _registered;
  std::vector<IAPProductTemplate> _products;
  std::vector<Purchase> _unfinished;
  std::vector<Purchase> _toOffer;  // of earlier runs
  bool _loaded = false, _loading = false, _buying = false;
};

}  // namespace gems

#pragma once

#include <string>
#include <vector>

#include "platform/services/PurchaseService.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

// Hands over what the player has bought. The phone's store regards a purchase as open until it is told that the
// goods are on disk, so a killed app neither loses nor doubles them.
class PurchaseDelivery : public Object {
 public:
  explicit PurchaseDelivery(AccountViewModel& account);

 private:
  void OnPurchaseCompleted(const PurchaseNotice& notice);
  void OnUnfinishedPurchase(const PurchaseNotice& notice);
  void Deliver(const PurchaseNotice& notice, const std::vector<ProductItem>& items);
  void Finish(const std::string& purchaseId);

  Ref<AccountViewModel> _account;
};

}  // namespace gems

#pragma once

#include <string>
#include <vector>

#include "platform/services/PurchaseService.h"
#include "shell/config/InAppProductList.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

struct EndlessChainItemClaimEvent;

// Hands over what the player has bought. The phone's store regards a purchase as open until it is told that
// the goods are on disk, so a killed app neither loses nor doubles them.
class PurchaseDelivery : public Object {
 public:
  explicit PurchaseDelivery(AccountViewModel& account);

  // Whatever becomes of the configuration meanwhile, the player gets what this product holds now.
  static void Buy(const InAppProduct& product);

 private:
  void OnPurchaseCompleted(const PurchaseNotice& notice);
  void OnUnfinishedPurchase(const PurchaseNotice& notice);
  void OnStepClaimed(const EndlessChainItemClaimEvent& claim);
  void DeliverUnclaimedSteps();
  void OnGemsGranted(const GemPurchasedEvent& grant);

  void Deliver(const PurchaseNotice& notice, const std::vector<ProductItem>& items);
  void FinishOnceSaved(const std::string& purchaseId);
  void OnConnectionChanged(bool isOnline);

  Ref<AccountViewModel> _account;
  // The reward chain credits its steps itself, seconds after they were claimed.
  struct PaidStep {
    PurchaseNotice notice;
    bool isClaimed = false;
  };
  std::vector<PaidStep> _paidSteps;
};

}  // namespace gems

#pragma once

#include <string>
#include <vector>

#include "platform/services/PurchaseService.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

struct EndlessChainItemClaimEvent;

// Hands over what the player has bought. The phone's store regards a purchase as open until it is told that
// the goods are on disk, so a killed app neither loses nor doubles them.
class PurchaseDelivery : public Object {
 public:
  explicit PurchaseDelivery(AccountViewModel& account);

 private:
  void OnPurchaseCompleted(const PurchaseNotice& notice);
  void OnUnfinishedPurchase(const PurchaseNotice& notice);
  void OnStepClaimed(const EndlessChainItemClaimEvent& claim);
  void DeliverUnclaimedSteps();
  void OnGemsGranted(const GemPurchasedEvent& grant);

  void Deliver(const PurchaseNotice& notice, const std::vector<ProductItem>& items);
  void FinishOnceSaved(const std::string& purchaseId);
  void Finish(const std::string& purchaseId);

  Ref<AccountViewModel> _account;
  // The reward chain credits its steps itself, seconds after they were claimed.
  struct PaidStep {
    PurchaseNotice notice;
    bool isClaimed = false;
  };
  std::vector<PaidStep> _paidSteps;
};

}  // namespace gems

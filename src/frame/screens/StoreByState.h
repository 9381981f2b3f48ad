#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/states/StateBy.h"
#include "platform/services/PurchaseService.h"

namespace gems {

// Shows the products of a screen as soon as the app store has told their prices, and loads those if need be.
class StoreByState : public TarvoBehaviour {
 public:
  enum class State { Ready, Loading, Retry };

  StateBy<State> menuState;
  bool useAutoLoad = true;

  void OnRetryBtnClicked() { UpdateState(true); }

  void OnEnable() override;

 private:
  static PurchaseService& IAPManager() { return PurchaseService::Get(); }
  void UpdateState(bool isSuccess);
};

}  // namespace gems

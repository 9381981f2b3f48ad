#pragma once

#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/PlayEvents.h"
#include "foundation/states/StateBy.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "platform/services/PurchaseService.h"
#include "platform/tasks/Task.h"
#include "platform/tween/Tween.h"
#include "shell/config/RewardModels.h"
#include "shell/profile/PurchaseDelivery.h"

namespace gems {

// One step of the chain: free, for a video, or for money. Only the one at the head of the chain is ever
// unlocked.
class EndlessChainItem : public TarvoBehaviour {
 public:
  Ref<Text> valueText;
  std::vector<Ref<Text>> priceTexts;
  Ref<Image> picture;
  Ref<Node> lockRect;
  Ref<CanvasGroup> canvasGroup;
  Ref<Node> highlight;
  Ref<Node> check;  // in the button's place from the claim on
  StateBy<ClaimType> states;

  void Setup(const EndlessChainStepModel& step, int index, int totalCount);
  void SetLocked(bool isLocked);
  const EndlessChainStepModel& Step() const { return _step; }
  int Index() const { return _index; }  // in its segment, which has TotalCount steps
  int TotalCount() const { return _totalCount; }

  Task<> MoveAlong(const std::vector<Vec2>& positions, CancellationToken token);

  void OnClaimButtonClick() { Claim().Forget(); }
  void OnPurchaseButtonClick() {
    PurchaseDelivery::Buy({.ProductId = _step.ProductId, .Items = _step.Rewards});
  }

  void OnEnable() override;

 private:
  void ShowPrice();
  Task<> Claim();
  Task<> PlayClaimAnimation();
  void OnRewardedVideoComplete(const RewardedVideoCompleteEvent& video);
  void OnPurchaseComplete(const PurchaseCompletedEvent& purchase);
  void OnStoreLoaded(bool isLoaded);

  EndlessChainStepModel _step;
  int _index = 0, _totalCount = 0;
  bool _isOpen = false;  // to be claimed
  Tween _leaving;
};

// 300 x 300.
void BuildChainItem(Node& node);

}  // namespace gems

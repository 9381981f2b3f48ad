#pragma once

#include <vector>

#include "foundation/states/StateBy.h"
#include "frame/popups/BaseRewardedFeatureMenu.h"
#include "frame/popups/RewardArgs.h"
#include "platform/controls/Button.h"

namespace gems {

struct ResultMenuArgs {
  RewardArgs Rewards;  // on a loss: the stake, and what a video brings back of it
  float Multiplier = 0;
  bool IsWin = false;
  std::function<void()> OnMenuShowCompleted;  // when the popup hides
};

// After a round of games that also show their losses.
class ResultMenu : public BaseRewardedFeatureMenu {
 public:
  enum class ResultType { Win, Lose };

  std::vector<Ref<Text>> rewardTexts;
  StateBy<ResultType> resultState;
  Ref<Button> collectButton;
  Ref<Node> sheet;  // lower without an offer on it

  void OnCollectButtonClick();

  gems::MenuType MenuType() const override { return gems::MenuType::Result; }
  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;
  void OnAfterHide() override;
  void OnQuit() override { PayWin(); }

 protected:
  LocalizedString Description() override;
  void OnRewardedCompleted(const RewardedVideoShowCompleteArgs& show) override;

 private:
  void PayWin();

  ResultMenuArgs _args;
  PendingReward _reward;
};

void BuildResultMenu(Node& screen);

}  // namespace gems

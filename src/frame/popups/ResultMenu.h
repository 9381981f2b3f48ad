#pragma once

#include <string>

#include "foundation/states/StateBy.h"
#include "frame/popups/BaseRewardedFeatureMenu.h"
#include "frame/popups/RewardArgs.h"
#include "platform/controls/Button.h"

namespace gems {

class OutcomePicture;

// How a round has ended for the player.
enum class RoundOutcome {
  Won,
  NoGain,  // no more comes back than he staked
  Lost,
};
// Whether the amount that the result shows is his. Then he gets it, whichever way he leaves.
constexpr bool IsPaid(RoundOutcome outcome) { return outcome != RoundOutcome::Lost; }

struct ResultMenuArgs {
  // Where nothing is paid: what he has lost, with a minus, and what a video gives him for it.
  RewardArgs Rewards;
  float Multiplier = 0;
  RoundOutcome Outcome = RoundOutcome::Lost;
  std::string Title;                          // empty: none
  std::function<void(Node&)> IconTemplate;    // builds a picture that takes the gem's place; may be missing
  std::function<void()> OnMenuShowCompleted;  // when the popup hides
};

// After a round of games that also show their losses.
class ResultMenu : public BaseRewardedFeatureMenu {
 public:
  ResultMenu() { takesTurns = true, holdsTouches = kSecondTap; }

  enum class ResultType { Win, Lose };

  Ref<OutcomePicture> picture;
  Ref<Node> sheet;                  // lower without a video to offer
  StateBy<ResultType> resultState;  // Win: there is something to collect
  Ref<Button> collectButton;

  void OnCollectButtonClick();

  gems::MenuType MenuType() const override { return gems::MenuType::Result; }
  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;
  void OnAfterHide() override;
  void OnQuit() override { Pay(); }

 protected:
  LocalizedString Description() override;
  void OnRewardedCompleted(const RewardedVideoShowCompleteArgs& show) override;

 private:
  void Pay();

  ResultMenuArgs _args;
  PendingReward _reward;
};

void BuildResultMenu(Node& screen);

}  // namespace gems

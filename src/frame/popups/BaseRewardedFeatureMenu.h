#pragma once

#include <functional>

#include "frame/controls/BaseRewardedVideoBtn.h"
#include "platform/canvas/Text.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/menus/BaseMenu.h"

namespace gems {

// The base of every offer with a description and a button that starts a video. The first answer counts: there
// is time for a second press while the screen leaves.
class BaseRewardedFeatureMenu : public BaseMenu {
 public:
  struct Args {
    std::function<void()> OnRewardCompleted;
    std::function<void()> OnRejected;
  };

  Ref<Text> descriptionText;
  Ref<BaseRewardedVideoBtn> rewardedVideoButton;

  virtual void OnRejectButtonClick();
  // The same where the button lies under the finger that has brought the offer: a hasty second tap doesn't count.
  void OnNoThanksClick();

  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;

 protected:
  // Nothing to say without a key.
  virtual LocalizedString Description() { return {}; }
  virtual void OnRewardedCompleted(const RewardedVideoShowCompleteArgs& show);

  // True for the first answer of a showing.
  bool Answer();

  Args latestArgs;

 private:
  double _shownAt = 0;
  bool _isAnswered = false;
};

}  // namespace gems

#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/states/StateBy.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "shell/config/FeatureModels.h"
#include "ui/widgets/ProgressBarItem.h"

namespace gems {

// A marker on the streak bar.
class StreakStep : public TarvoBehaviour {
 public:
  Ref<Text> indexText;
  StateBy<ProgressState> stepState;

  virtual void Setup(int displayIndex, const StreakBarStepModel& step);
  virtual void SetState(ProgressState state);
  // What is paid at once, in the frame that stores the step.
  virtual void PayReward() {}
  // What comes up when the bar has arrived, if anything.
  virtual MenuType Offer() const { return MenuType::None; }
};

// One that pays gems.
class RewardStep : public StreakStep {
 public:
  Ref<Text> rewardAmountText;
  Ref<Image> gem;

  void Setup(int displayIndex, const StreakBarStepModel& step) override;
  void SetState(ProgressState state) override;
  void PayReward() override;

 private:
  int64_t _reward = 0;
};

// One that offers a boost. It is no button: the offer comes once.
class PopupStep : public StreakStep {
 public:
  Ref<Text> labelText;
  StateBy<MenuType> featureVisualState;

  void Setup(int displayIndex, const StreakBarStepModel& step) override;
  MenuType Offer() const override { return _menuType; }

 private:
  MenuType _menuType = MenuType::None;
};

void BuildStreakStep(Node& node);
void BuildRewardStep(Node& node);
void BuildPopupStep(Node& node);

}  // namespace gems

#pragma once

#include <string>

#include "frame/features/BaseTimedButton.h"
#include "shell/config/FeatureModels.h"
#include "ui/tooltips/Tooltip.h"

namespace gems {

// What all of them do, whatever the feature is.
class TimedFeatureButton : public BaseTimedButton {
 public:
  void OnClick() override;

  void OnEnable() override;

 protected:
  virtual const TimedFeatureModel& Config() const = 0;
  virtual Tooltip::Placement TooltipPlacement() const = 0;
  virtual float TooltipOffset() const { return -100; }
  virtual std::string CooldownTooltipKey() const = 0;

  // In milliseconds since 1970; 0 as long as the player has not met the feature.
  virtual int64_t LastUsageTime() const = 0;
  virtual std::string LastUsageTimeDataKey() const = 0;

  void UpdateVisibility() override;

 private:
  void OnMenuChanged(const MenuChangedEvent& change);
};

// The lobby button of a feature that can be had once in a while. It comes with the first look at the offer,
// counts down after each use, and explains that to who presses it too early.
//
//   class ShieldButton : public BaseTimedFeatureButton<ShieldModel, ShieldEarnedEvent> { ... };
template <typename TConfig, Event TEarnedEvent>
class BaseTimedFeatureButton : public TimedFeatureButton {
 public:
  void OnEnable() override {
    Subscribe(&BaseTimedFeatureButton::OnFeatureEarned);
    TimedFeatureButton::OnEnable();
  }

 protected:
  const TConfig& Config() const override = 0;
  virtual void OnFeatureEarned(const TEarnedEvent&) { UpdateVisibility(); }
};

}  // namespace gems

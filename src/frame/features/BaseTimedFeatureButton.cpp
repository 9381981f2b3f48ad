/*
 * Works out whether a timed feature's button is shown and whether it counts down or reads as
 * ready. UpdateVisibility derives this afresh from the configuration and the last usage time, and
 * OnClick then goes by the timer alone.
 */
#include "frame/features/BaseTimedFeatureButton.h"

#include "foundation/util/DateUtils.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/tooltips/TooltipManager.h"

namespace gems {

void TimedFeatureButton::OnEnable() {
  Subscribe(&TimedFeatureButton::OnMenuChanged);
  BaseTimedButton::OnEnable();
}

void TimedFeatureButton::UpdateVisibility() {
  // Stopped before anything is decided, since a timer left running on a button that is ready would
  // make OnClick show the tooltip instead of opening the screen.
  timer.Stop();
  const TimedFeatureModel& config = Config();
  const int64_t lastUse = LastUsageTime();
  const bool isMet = lastUse > 0;
  const bool isShown = config.Enabled && (isMet || config.ShowButtonAlways);
  ConfigureLayout(isShown);
  if (!isShown) return;

  timerParent->SetActive(true);
  const int64_t remainingMs = config.RemainingMs(lastUse, DateUtils::CurrentUTCTimeToMillisecond());
  if (remainingMs > 0) {
    timer.Start(static_cast<double>(remainingMs));
  } else {
    timerText->SetText(Localized("PLAIN.READY"));
  }
}

void TimedFeatureButton::OnClick() {
  if (!timer.IsRunning()) return BaseTimedButton::OnClick();
  TooltipManager::ShowTooltip({.Message = Localized(CooldownTooltipKey()),
                               .Target = node(),
                               .Placement = TooltipPlacement(),
                               .ShowTime = 3s,
                               .Offset = TooltipOffset()});
}

// Who has seen the offer once knows the feature: from now on its button stays, ready for use.
void TimedFeatureButton::OnMenuChanged(const MenuChangedEvent& change) {
  if (change.From != TargetMenu() || LastUsageTime() > 0) return;
  // A usage time of 1, a millisecond after 1970, passes the test for > 0 without standing for a
  // real use.
  Raise(PlayerDataUpdateRequestEvent{LastUsageTimeDataKey(), 1});
  UpdateVisibility();
}

}  // namespace gems

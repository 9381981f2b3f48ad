/*
 * Connects a row of choices with its owner: it describes the current one, passes on a wish for
 * another and unlocks the next after a rewarded video. Choose only reports the wish through
 * onSelected and leaves the index to others.
 */
#include "frame/selection/BaseSelector.h"

#include "platform/canvas/Graphic.h"
#include "services/adverts/AdMedian.h"
#include "ui/theme/Lettering.h"

namespace gems {

void BaseSelector::OnEnable() {
  Hear(AdMedian::Instance().OnRewardedVideoShowCompleteEvent, &BaseSelector::OnRewardedVideoShowComplete);
}

void BaseSelector::Setup(Options options) {
  _options = std::move(options);
  Describe(SelectedIndex());
  onIndexChanged(SelectedIndex());
}

void BaseSelector::Describe(int index) {
  if (currentSelectionText && index < ItemCount()) ChangeText(*currentSelectionText, Description(index));
}

void BaseSelector::Choose(int index) {
  if (index != SelectedIndex()) onSelected(index);
}

bool BaseSelector::IsActive() const {
  const auto* group = Get<CanvasGroup>();
  // Without a group nothing can hold touches back, so the selector counts as active.
  return !group || group->blocksTouches;
}

void BaseSelector::OnRewardedVideoLoadComplete(const RewardedVideoLoadCompleteArgs& load) {
  // A successful load is not the end yet; the showing decides.
  if (!load.IsSuccess()) OnRewardedVideoEnded(false);
}

void BaseSelector::OnRewardedVideoShowComplete(const RewardedVideoShowCompleteArgs& show) {
  if (show.Place != NameOf(adPlace)) return;
  OnRewardedVideoEnded(show.IsSuccess());
  // Of five items, with 3 as the last unlocked index, this unlocks 4; after that there is nothing
  // left.
  if (show.IsSuccess() && LastUnlockedIndex() < ItemCount() - 1) onUnlocked(LastUnlockedIndex() + 1);
}

}  // namespace gems

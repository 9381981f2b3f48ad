/*
 * Lets the player choose a number of stars by slider or by press, and sends good ratings on to the
 * store review. Both inputs meet in ChangeRate, which turns a share from 0 to 1 into stars, lights
 * them and tells listeners. The rate button then shows a hint, or accepts the rating and leaves.
 * OnDisable reports whether a rating was given.
 */
#include "frame/screens/RateUsComponent.h"

#include <cmath>

#include "services/analytics/AnalyticFactory.h"
#include "services/device/NativeUtilsFactory.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/RemoteConfigManager.h"
#include "ui/animations/HandAnimationUtils.h"
#include "ui/menus/MenuManager.h"

namespace gems {

void RateUsComponent::OnEnable() {
  _isRated = false;
  slider->SetQuietly(0);  // or the rating of last time could not be swiped to again
  Hear(slider->onChanged, &RateUsComponent::OnRatingClicked);
  NativeUtilsFactory::Instance()->PrepareReview();
  // Gives a negative count, -5 with five stars, which lights none and which the rate button takes
  // as no choice.
  ChangeRate(-1);
}

void RateUsComponent::OnDisable() {
  _handAnimationSequence.Complete();
  if (_wasSeen) AnalyticFactory::Instance().Rate(_isRated);
}

// Stars count from 1: the third of five becomes 0.6, which ChangeRate turns back into 3.
void RateUsComponent::OnEmojiClicked(int star) {
  ChangeRate(static_cast<float>(star) / static_cast<float>(rateSelectedItems.size()));
}

// In single precision: as a double, three fifths of five stars would be four.
void RateUsComponent::ChangeRate(float rate) {
  // Rounded up, so any part of a star counts as a whole: 0.41 of five is 2.05 and gives 3.
  const int stars = static_cast<int>(std::ceil(rate * static_cast<float>(rateSelectedItems.size())));
  if (stars == _rateValue) return;
  // A new choice ends the hint that asked for one.
  _handAnimationSequence.Complete();
  _rateValue = stars;
  for (int i = 0; i < std::ssize(rateSelectedItems); ++i) {
    rateSelectedItems[i]->SetActive(i < stars);
  }
  onRateChanged(stars);
}

void RateUsComponent::OnRateBtnClicked() {
  if (_rateValue <= 0) return ShowHint();
  if (MenuManager::Service().IsNavigating()) return;  // pressed again while the screen leaves
  // A rating below the minimum skips the store but still counts as given.
  if (_rateValue >= Configs()->Rating.MinRating) {
    NativeUtilsFactory::Instance()->OpenReview(
        RemoteConfigManager::GetConfig<std::string>(RemoteConfigKeys::RateUs));
  }
  // Set before the screen leaves, since OnDisable reports it.
  _isRated = true;
  MenuManager::ReturnPreviousMenu();
}

void RateUsComponent::ShowHint() {
  // Further presses don't restart a hint that is still running.
  if (_handAnimationSequence.active()) return;
  result->SetActive(true);
  Tween::Scale(result, 1, 0.2s).From(0);
  // Start and end are the same point, so the hand clicks on the last star without travelling.
  const Vec2 lastStar = rateSelectedItems.back()->WorldCenter();
  _handAnimationSequence = HandAnimationUtils::Animate(HandAnimationUtils::AnimType::Click, handAnimation,
                                                       lastStar, lastStar, 4s, 0s, true);
  _handAnimationSequence.OnComplete({*this, [this] { result->SetActive(false); }});
}

}  // namespace gems

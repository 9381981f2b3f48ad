#pragma once

#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "platform/controls/Slider.h"
#include "platform/tween/Tween.h"

namespace gems {

// The stars of the rating screen: tapped, or swiped over. Who gives many is sent on to the app's page in the
// store.
class RateUsComponent : public TarvoBehaviour {
 public:
  std::vector<Ref<Node>> rateSelectedItems;  // what lights up with each star
  Ref<Slider> slider;                        // from 0 to 1
  Ref<Node> result;                          // asks for a star first
  Ref<Node> handAnimation;                   // and this shows where
  Delegate<int> onRateChanged;               // stars; none: 0 or less

  void OnRatingClicked(float rate) { ChangeRate(rate); }
  void OnEmojiClicked(int star);
  void OnRateBtnClicked();

  void OnEnable() override;
  void OnStart() override { _wasSeen = true; }
  void OnDisable() override;

 private:
  void ChangeRate(float rate);
  void ShowHint();

  int _rateValue = 0;
  bool _isRated = false;
  bool _wasSeen = false;  // a screen is switched on for a moment when it is built
  Tween _handAnimationSequence;
};

}  // namespace gems

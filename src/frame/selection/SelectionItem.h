#pragma once

#include "foundation/states/StateBy.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/selection/BaseSelector.h"

namespace gems {

// How an option is shown.
enum class ButtonType {
  NotSelected,
  Selected,
  Rewarded,     // the next video unlocks it
  Locked,       // others come first
  FirstLocked,  // right behind the rewarded one
};
ButtonType StateOfOption(int index, int selectedIndex, int lastUnlockedIndex);

// A button for one option of a selector.
class SelectionItem : public TarvoBehaviour {
 public:
  Ref<Graphic> selectedImage;
  Ref<Text> descriptionText;
  Ref<Text> multiplierText;  // in games that say what the option is worth
  Ref<BaseRewardedVideoBtn> rewardedButton;
  StateBy<ButtonType> stateTransforms;

  void Setup(BaseSelector& selector, int index, std::string_view description);
  void SetState(ButtonType state);
  ButtonType CurrentState() const { return stateTransforms.state(); }

  // Bound to a tap on it.
  void Select();

 private:
  Ref<BaseSelector> _selector;
  int _index = 0;
};

}  // namespace gems

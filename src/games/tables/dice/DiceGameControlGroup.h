#pragma once

#include "frame/controls/GameControlGroup.h"
#include "games/tables/dice/DiceModel.h"
#include "ui/widgets/SnappyScrollPicker.h"

namespace gems {

enum class SideButtonState { Inactive, Active, Selected };

// The button that bets on one side. Pressed, it turns warm and stays down for as long as its number rolls.
class DiceSideButton : public Component {
 public:
  Ref<Button> button;
  std::vector<Ref<Text>> multiplierTexts;  // of both looks
  Ref<CanvasGroup> group;
  StateBy<SideButtonState> states;

  // 0: that bet isn't offered.
  void ShowMultiplier(float multiplier);
  void SetState(SideButtonState state);
};

class DiceGameControlGroup : public GameControlGroup {
 public:
  Ref<SnappyScrollPicker> numberPicker;
  Ref<CanvasGroup> pickerGroup;
  Ref<DiceSideButton> under, over;

  void SetSideButtonStatesIdle();
  void SetSideButtonStatesPlaying(DiceSide side);
  void SetMultipliers(float forUnder, float forOver);
};

}  // namespace gems

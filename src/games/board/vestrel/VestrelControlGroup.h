#pragma once

#include "foundation/states/StateBy.h"
#include "frame/controls/GameControlGroup.h"
#include "platform/canvas/Text.h"

namespace gems {

enum class LaneButtonState { Selected, Unselected, Disabled };

class LaneButtonView : public Component {
 public:
  Ref<Button> button;
  Ref<CanvasGroup> group;
  std::vector<Ref<Text>> multiplierTexts;  // on both looks
  StateBy<LaneButtonState> buttonState;

  void SetState(LaneButtonState state);
  void SetMultiplier(float multiplier);
};

// Before the run it has bet, risk and Play; during it a button for each lane, and Take where Play was.
class VestrelControlGroup : public GameControlGroup {
 public:
  Ref<CanvasGroup> round;
  Ref<Button> takeButton;
  std::vector<Ref<LaneButtonView>> laneButtons;  // from left to right

  void ShowRound(bool isLaneAwaited, int64_t collectAmount);
  // All the same again without one.
  void ShowChosenLane(std::optional<int> lane);
  // Nothing shines any more.
  void ShowLost();
};

class VestrelMenu;
void AddVestrelPanel(VestrelMenu& menu);

// The seconds that are left for a choice.
class LaneSelectionCountdownView : public Component {
 public:
  enum class CountdownState { Green, Orange, Red };

  Ref<Text> secondsText;
  StateBy<CountdownState> backgroundStates;

  void Show(int secondsLeft);
  void Hide() { node().SetActive(false); }
};
LaneSelectionCountdownView& AddCountdown(Node& scene, const Place& place);

// Signs over the path: what each lane would bring.
class MultiplierBoard : public Component {
 public:
  struct Sign {
    Ref<Text> multiplierText;
    Ref<Node> light;
  };
  std::vector<Sign> laneSigns;
  Ref<Node> boardRect;

  void Show();
  void Hide();
  void SetLaneMultiplierText(int lane, float multiplier);
  void SelectLaneSign(std::optional<int> lane);

 private:
  static constexpr float kOffset = 365;  // above where it is seen
};
MultiplierBoard& AddMultiplierBoard(Node& screen);

}  // namespace gems

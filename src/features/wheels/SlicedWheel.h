#pragma once

#include <vector>

#include "features/wheels/WheelController.h"
#include "features/wheels/WheelSlice.h"
#include "features/wheels/WheelSpinSfx.h"
#include "foundation/states/StateBy.h"
#include "frame/screens/BaseWheel.h"
#include "frame/screens/ChanceInfoPanel.h"
#include "platform/controls/Button.h"
#include "shell/config/WheelModel.h"

namespace gems {

class IClickAssistProvider;

// A fortune wheel. What a spin wins is drawn before the wheel moves; the turn only shows it.
class SlicedWheel : public BaseWheel {
 public:
  enum class SpinState { Start, Running, Complete };
  enum class SpinButtonState { Spin, WaitTime, Loading, WaitResponse, SpinInProgress };

  Ref<WheelController> wheelController;
  Ref<IClickAssistProvider> spinAssistProvider;
  Ref<ChanceInfoPanel> chanceInfoPanel;
  StateBy<SpinState> uiStates;
  StateBy<SpinButtonState> spinButtonStates;
  Ref<Button> spinButton;
  std::function<WheelSlice&()> makeSlice;
  Ref<WheelSpinSfx> wheelSpinSfx;
  Ref<Node> winLight;  // from the moment at which the wheel has stopped

  // What its slices show. A turn pays that, also when the configuration has changed meanwhile.
  const WheelModel& Model() const { return *_model; }
  bool IsSpinning() const { return uiStates.state() == SpinState::Running; }
  // False while it still turns.
  bool Spin();
  void OnInfoButtonClicked();
  void PaintSlices(std::vector<SlicePaint> inTurn);

  void Prepare() override;
  void OnEnable() override;

 protected:
  // Back to the beginning, with as many slices as there are rewards.
  void Initialize();
  virtual const WheelModel& ConfiguredModel() const = 0;
  // The slices are there; the wheel decides what its button offers.
  virtual void OnReady() = 0;
  virtual void OnSpinStarted();
  void UpdateSpinButton(SpinButtonState state);
  const FortuneWheelItemModel& response() const { return *_response; }
  Node& WonGem() const { return *_slices[_response->Index]->rewardIcon; }
  // With the credit of what it has won: the next turn is drawn anew.
  void EndTurn();

 private:
  const char* DrawKey() const;
  const FortuneWheelItemModel& Draw() const;

  Routine BuildSlices();
  bool AddMissingSlice();
  void FitSlice(size_t index);
  void PaintSlice(size_t index);
  int BestItem() const;
  void ShowResult();
  Routine SwitchToComplete();

  const WheelModel* _model = nullptr;
  std::vector<Ref<WheelSlice>> _slices;
  std::vector<SlicePaint> _paints;
  std::optional<FortuneWheelItemModel> _response;
};

}  // namespace gems

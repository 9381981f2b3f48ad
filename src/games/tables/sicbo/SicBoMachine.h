#pragma once

#include "frame/machines/BaseMachine.h"
#include "games/tables/sicbo/RollingDie.h"
#include "games/tables/sicbo/SicBoModel.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"
#include "platform/sound/Audio.h"
#include "platform/tween/Tween.h"

namespace gems {

// Three dice in a tray. They roll together and stop one after the other.
class SicBoMachine : public BaseMachine {
 public:
  struct Die {
    Ref<Node> shadow;
    Ref<RollingDie> body;
  };
  std::vector<Die> dice;
  Ref<Node> tray, plaque;
  Ref<Text> diceSumText;
  Ref<Panel> lamp;  // lights the tray after a win
  const AudioClip *rollSound = nullptr, *stopSound = nullptr;

  void ResetMachine();
  Task<> Roll(const SicBoDice& result, const SicBoSegmentModel& times);
  void ShowSum(int sum, bool isWon);

  void OnDisable() override;

 private:
  Task<> RollDie(Die die, int result, Seconds time);
};

SicBoMachine& AddSicBoTray(Node& parent, const Place& place);

}  // namespace gems

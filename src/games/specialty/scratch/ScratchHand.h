#pragma once

#include "games/specialty/scratch/mask/ScratchCardMaskUI.h"
#include "platform/tween/Sequence.h"

namespace gems {

// The cat's arm. It shows how a card is rubbed, or rubs it for the player.
class ScratchHand : public Component {
 public:
  Ref<ScratchCardMaskUI> mask;

  // Until somebody rubs.
  void Show(int rows, int loopCount);
  void Scratch(int rows);
  void Stop();

 private:
  // To and fro, from the upper left corner to the bottom.
  Sequence Move(int turns, Seconds grow, Seconds stroke);
  void Rub();

  Tween _motion;
  Vec2 _rubbedUpTo;  // canvas units
};

}  // namespace gems

#pragma once

#include <array>

#include "frame/controls/GameControlGroup.h"
#include "platform/canvas/Text.h"

namespace gems {

// Of the games in which a multiplier climbs until the player cashes out, with the button that has started it.
class VontraGameControlGroup : public GameControlGroup {
 public:
  enum class ButtonState { Ready, Payout, Hold, FlyAway };

  Ref<Text> holdText;  // at what the player has cashed out
  // By state. They lie over the button and begin invisible.
  std::array<Ref<CanvasGroup>, 4> buttonStateImages;

  void UpdatePlayButton(ButtonState state);
};

}  // namespace gems

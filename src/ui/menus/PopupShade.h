#pragma once

#include "platform/canvas/Panel.h"
#include "platform/tween/Tween.h"

namespace gems {

// The dark between the game and its popups. There is one for all of them, so that the game doesn't flash up where
// one popup follows another.
class PopupShade : public Component {
 public:
  Ref<Panel> dark;

  // Moves on from whatever it is. 0 is no shade.
  void Darken(float opacity);
  // What lies under it is out of reach for so long, however light it is.
  void HoldTouches(Seconds time);

  void OnUpdate() override;

 private:
  float _wanted = 0;
  double _heldUntil = 0;
  Tween _change;
};

PopupShade& AddPopupShade(Node& parent);

}  // namespace gems

#pragma once

#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"

namespace gems {

// The multiplier of a catch pops up below the large number, which goes on climbing.
class CaughtMultiplier : public Component {
 public:
  Ref<Text> text;
  float moveY = 100;  // so far below
  Seconds duration = 0.45s;
  float scale = 1.15f;

  void Play(float multiplier);
};

}  // namespace gems

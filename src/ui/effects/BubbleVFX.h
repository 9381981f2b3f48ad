#pragma once

#include "platform/canvas/Text.h"
#include "ui/effects/VFX.h"

namespace gems {

// A word of praise, better from phase to phase, that pops up and floats away.
class BubbleVFX : public SequenceVFX {
 public:
  Ref<Text> feedbackText;

  struct Praise {
    int phaseIndex = 0;
    Vec2 at;
    Color color;
    float scale = 1;
  };
  BubbleVFX& Setup(const Praise& praise);
  void Play() override;

 private:
  void CompleteAnimation() override { HideAndComplete(); }

  Vec2 _at;
  float _scale = 1;
};

void BuildBubbleVFX(Node& node);

}  // namespace gems

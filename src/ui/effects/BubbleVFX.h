#pragma once

#include "platform/canvas/Text.h"
#include "ui/effects/VFX.h"

namespace gems {

// A word of praise, better from phase to phase, that pops up and floats away; below it, what was won.
class BubbleVFX : public SequenceVFX {
 public:
  Ref<Text> feedbackText;

  struct Praise {
    int phaseIndex = 0;
    int64_t won = 0;  // 0: said elsewhere
    Vec2 at;          // where it ends
    Color color;
    float scale = 1;
  };
  BubbleVFX& Setup(const Praise& praise);
  void Play() override;

 private:
  void CompleteAnimation() override { HideAndComplete(); }

  static constexpr float kRise = 0.3f;  // world units
  Vec2 _at;
  float _scale = 1;
};

void BuildBubbleVFX(Node& node);

}  // namespace gems

#pragma once

#include <vector>

#include "platform/canvas/ParticleBurst.h"
#include "platform/canvas/Text.h"
#include "ui/effects/EffectType.h"
#include "ui/effects/VFX.h"
#include "ui/effects/WinAnimations.h"

namespace gems {

// An amount that was won rises from its slot; the more it is, the more shines behind it.
class SlotVFX : public SequenceVFX {
 public:
  struct Look {
    Ref<Node> winObject;  // the amount stands on it
    float textSize;
    Sequence (*animation)(const SlotTextAnimationParams& win);
    float room = 2;  // so many times its width it keeps free around it, for what shines and for a long amount
    Ref<ParticleBurst> gems = {};  // gush out of it
  };
  Ref<Text> displayText;
  Ref<CanvasGroup> canvasGroup;  // around the win objects
  std::vector<Look> looks;       // by effect type, from Default on

  struct Win {
    EffectType type = EffectType::Default;
    std::string text;
    Color color;
    Vec2 at;  // nearer to the middle of the screen where the effect would leave it
    Vec2 startScale;
    float rise = Random::Default().Between(0.6f, 1);  // in world units
    bool isGain = true;                               // else a medium one doesn't turn gold
  };
  SlotVFX& Setup(Win win);
  void Play() override;

 private:
  void PlaceAs(const Look& look);
  void CompleteAnimation() override;

  Win _win;
};

void BuildSlotVFX(Node& node);

}  // namespace gems

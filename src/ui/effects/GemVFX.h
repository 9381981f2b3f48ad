#pragma once

#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "ui/effects/VFX.h"
#include "ui/effects/WinAnimations.h"

namespace gems {

enum class GemAttractMode { Reactive, Arc, Direct, FromBelow };

// A gem, or another picture, that flies from where it was won to where it counts; or one that pops up with
// an amount.
class GemVFX : public SequenceVFX {
 public:
  Ref<Image> icon;
  Ref<Text> displayText;

  struct Attraction {
    Vec2 from;
    Ref<Node> attractor;
    Sprite sprite;
    GemAttractMode mode = GemAttractMode::Reactive;
    Vec2 startScale;
    OwnedCall onArrival = {};
  };
  GemVFX& SetupAttract(Attraction attraction);

  struct RewardPopup {
    Vec2 at;
    std::string text;
    Color color;
    Sprite sprite;  // none: the one that it has
    Vec2 startScale;
    Pop pop = {};
  };
  GemVFX& SetupRewardPopup(RewardPopup popup);

  void Play() override;

 private:
  void CompleteAnimation() override;

  Vec2 _from, _startScale;
  std::function<Sequence()> _animation;
  Ref<Node> _attractor;  // none: a popup
  OwnedCall _onArrival;
};

void BuildGemVFX(Node& node);

}  // namespace gems

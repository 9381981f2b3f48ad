#pragma once

#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"

namespace gems {

// A cell of the card: an amount of gems.
class ScratchItem : public Component {
 public:
  Ref<Text> label;
  Ref<CanvasGroup> canvasGroup;  // darkens it
  Ref<Graphic> light;
  Ref<Node> animatable;

  void Configure(int64_t amount);
  // There is another one like it.
  void AnimateMatch();
  void AnimateLose();
  Task<> AnimateWin(int loopCount, Seconds duration);

  void OnDisable() override;
};

// As large as its cell, whatever that is.
void BuildScratchItem(Node& node);

}  // namespace gems

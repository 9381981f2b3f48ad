#pragma once

#include <vector>

#include "platform/objects/Delegate.h"
#include "platform/tween/Sequence.h"

namespace gems {

class BaseAnimation;

// What belongs to an animation besides its own movement.
struct AnimationFlowItem {
  enum AdditionType { Join, Append };  // with what was added last, or after everything so far

  AdditionType additionType = Join;
  Ref<BaseAnimation> animation;
};

// A movement that a template describes and that can be played again and again.
class BaseAnimation : public Component {
 public:
  Seconds duration{}, delay{};
  Ease ease = Ease::Linear;
  int loop = 1;  // how often all of it is played, or kEndless
  Loop loopType = Loop::Onward;
  std::vector<AnimationFlowItem> flowItems;
  Delegate<> onPlay, onComplete;

  // A cancelled token stops everything where it is.
  Task<> Play(CancellationToken token);
  void Play() { Play(DestroyToken()).Forget(); }

  // With everything that belongs to it. What has a start value takes it now, whenever its turn comes.
  Sequence CombineAnimations();

 protected:
  virtual Tween CreateTween() = 0;
};

}  // namespace gems

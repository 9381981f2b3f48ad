#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Text.h"

namespace gems {

// On the lobby's video button: says in turn that it is free and how much it gives.
class RewardVideoRewardAnim : public TarvoBehaviour {
 public:
  Ref<Text> rewardText;

  void OnEnable() override { StartRoutine(ChangeText()); }

 private:
  Routine ChangeText();
};

}  // namespace gems

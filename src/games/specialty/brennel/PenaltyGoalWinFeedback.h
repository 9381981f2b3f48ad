#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/SkillGameEvents.h"
#include "frame/effects/Feast.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {

// Celebrates a goal: light and a ring where the ball hits the net, and above the goal what it pays, until
// that goes to the balance.
class PenaltyGoalWinFeedback : public TarvoBehaviour {
 public:
  Ref<Node> ball;
  Ref<AmountText> rewardText;
  Ref<CanvasGroup> reward;
  Ref<Feast> feast;
  Ref<CanvasGroup> hit;
  Ref<Node> ring;

  void OnEnable() override;

 private:
  void OnGoal(const BrennelGoalEvent& goal);
  void OnCompleted(const BrennelCompleteEvent& shot);
  void LightNet();
};

// Over the net, and under what is added after it.
PenaltyGoalWinFeedback& AddGoalWinFeedback(Node& goal);

}  // namespace gems

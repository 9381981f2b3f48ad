#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/SkillGameEvents.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {

// Celebrates a goal: light and a ring where the ball hits the net, and what it pays above the goal.
class PenaltyGoalWinFeedback : public TarvoBehaviour {
 public:
  Ref<Node> ball;
  Ref<AmountText> rewardText;
  Ref<CanvasGroup> reward;
  Ref<CanvasGroup> hit;
  Ref<Node> ring;

  void OnEnable() override { Subscribe(&PenaltyGoalWinFeedback::OnGoal); }
  void OnDisable() override { Unsubscribe(&PenaltyGoalWinFeedback::OnGoal); }

 private:
  void OnGoal(const BrennelGoalEvent& goal);
  void PopReward();
  void LightNet();
};

// Over the net, and under what is added after it.
PenaltyGoalWinFeedback& AddGoalWinFeedback(Node& goal);

}  // namespace gems

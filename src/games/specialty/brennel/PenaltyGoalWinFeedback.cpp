/*
 * Shows the prize and lights up the net when a goal is reported, and sends the gems off when the
 * shot is complete. Both arrive as events, so the order is goal first, then completion: the first
 * makes the reward visible, the second fades it out.
 */
#include "games/specialty/brennel/PenaltyGoalWinFeedback.h"

#include "foundation/util/StringUtils.h"
#include "ui/effects/GemFlight.h"

namespace gems {

void PenaltyGoalWinFeedback::OnEnable() {
  Subscribe(&PenaltyGoalWinFeedback::OnGoal);
  Subscribe(&PenaltyGoalWinFeedback::OnCompleted);
}

void PenaltyGoalWinFeedback::OnGoal(const BrennelGoalEvent& goal) {
  rewardText->text->SetText(StringUtils::ToDotNumber(goal.TotalReward));
  // A fade from the last win may still be running and would take the new amount away.
  KillTweens(reward);
  reward->alpha = 1;
  // The pop is for amounts for which the feast doesn't show.
  if (!feast->Show(goal.TotalReward)) {
    Sequence pop;
    pop.Append(Tween::Scale(reward->node(), 1.1f, 0.16s, Ease::OutSine).From(0.6f));
    pop.Append(Tween::Scale(reward->node(), 1, 0.1s, Ease::InOutSine));
  }
  LightNet();
}

void PenaltyGoalWinFeedback::OnCompleted(const BrennelCompleteEvent& shot) {
  // Without a win the reward is left as it is.
  if (!shot.IsWin) return;
  FlyGemsToBalance(reward->node());
  Tween::Fade(reward, 0, 0.25s);
}

void PenaltyGoalWinFeedback::LightNet() {
  KillTweens(hit);
  KillTweens(ring);
  // Read at this moment, so the ball must already be in the net. Light and ball share the goal as
  // parent. The ring is inside the light and fades with it while it grows.
  hit->node().SetLocalPosition(ball->LocalPosition());
  Tween::Fade(hit, 0, 0.7s, Ease::InQuad).From(1);
  Tween::Scale(ring, 1, 0.3s, Ease::OutCubic).From(0.6f);
}

PenaltyGoalWinFeedback& AddGoalWinFeedback(Node& goal) {
  auto& feedback = goal.Add<PenaltyGoalWinFeedback>();
  Node& hit = goal.AddChild("Hit", Place::Center({}, {10, 10}));
  feedback.hit = hit.Add<CanvasGroup>();
  // Light and reward exist from the start and stay invisible until the first goal.
  feedback.hit->alpha = 0;
  Glow(hit, Place::Center({}, {600, 540}), Color::Hex(0xE0480C, 0.85f));
  Glow(hit, Place::Center({}, {290, 290}), Warm::Deep);
  feedback.ring = AddBody(hit, "Ring", Place::Center({}, {156, 156}), Panel::kPill, [](const Mood&) {
    return Panel::Layers{Bodies::Rim(Warm::Light, 0.75f, 0.75f, 6)};
  });
  feedback.ring->Get<Panel>()->touchable = false;

  // Held at its upper edge: it grows away from the prizes above it.
  Node& reward = goal.AddChild("Reward", Place::Top({0, 163}, {700, 130}));
  feedback.reward = reward.Add<CanvasGroup>();
  feedback.reward->alpha = 0;
  feedback.feast = AddFeast(reward);
  Glow(reward, Place::Center({}, {420, 220}), Color::Hex(0xE0480C, 0.5f));
  feedback.rewardText = GemAmount(reward, Place::Center({}, {700, 130}), 0,
                                  Lettering{.size = 136, .tone = Tone::Value, .shadow = 7, .outline = 8});
  return feedback;
}

}  // namespace gems

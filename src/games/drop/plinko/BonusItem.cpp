/*
 * Runs a present on the board from its reveal to its collection. Setup resets whatever an earlier
 * use left behind, so a node can be used again; Reveal leads on to Float, and a touching chip
 * leads to Hide, which switches the node off at the end. Sequences are held in _motion, while the
 * endless tweens of Float hang on the icon's node, so stopping takes both a Kill and KillTweens.
 */
#include "games/drop/plinko/BonusItem.h"

#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/BonusBar.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Seconds kReveal = 0.6s, kDisappear = 0.7s;

// Shares of its own size, so that it stays in its gap on every board.
constexpr float kFloat = 0.1f, kJump = 0.6f, kTremble = 0.15f;

}  // namespace

void BonusItem::Setup(Vec2 at, float size, int64_t lifeSpanMs) {
  _life.Stop();
  StopMoving();
  node().SetAnchoredPosition(at);
  node().SetSize({size, size});
  body->size = Vec2{size, size} * kBonusColliderSize;
  // Hide may have switched it off in an earlier use.
  body->SetEnabled(true);
  Reveal();
  _life.Start(static_cast<double>(lifeSpanMs));
}

void BonusItem::OnTriggerEnter(const Touching&) {
  if (!CanBeCollected()) return;
  effects->Spawn<GemVFX>()
      ->SetupAttract({.from = node().WorldPosition(), .attractor = attractor, .sprite = icon->sprite})
      .Play();
  FeedbackManager::Provider().Feed(Feedback::BonusCollect);
  // Before the event, so that listeners find the collider off and the life stopped.
  Hide();
  Raise(BonusCollectEvent{});
}

// A hidden screen does not stop it: its time runs on.
void BonusItem::OnDisable() {
  if (node().active()) return;
  _life.Stop();
  StopMoving();
}

// --- How it moves

void BonusItem::StopMoving() {
  _motion.Kill();
  KillTweens(icon->node());
  icon->node().SetAnchoredPosition({});
  icon->node().SetRotation(0);
  // Reveal grows it from nothing.
  icon->node().SetScale(0);
  group->alpha = 1;
}

// Springs up in a full turn.
void BonusItem::Reveal() {
  FeedbackManager::Provider().Feed(Feedback::BonusReveal);
  const Ref<Node> present = icon->node();
  // Turn 0.3 s, back to size 0.12 s, punch 0.18 s: 0.6 s in all. The fade dips and returns within
  // the punch, in 0.12 s.
  Sequence reveal;
  reveal.Append(Tween::Turn(present, 360, kReveal * 0.5f, Ease::OutQuint));
  reveal.Insert(0s, Tween::Scale(present, 1.6f, kReveal * 0.3f, Ease::OutQuad));
  reveal.Append(Tween::Scale(present, 1, kReveal * 0.2f, Ease::OutBounce));
  reveal.Append(Tween::PunchScale(present, 0.3f, kReveal * 0.3f, {.vibrato = 3, .elasticity = 0.5f}));
  reveal.Join(Tween::Fade(group, 0.7f, kReveal * 0.1f).Loops(2, Loop::BackAndForth));
  reveal.OnComplete({*this, &BonusItem::Float});
  _motion = reveal;
}

void BonusItem::Float() {
  const Ref<Node> present = icon->node();
  Tween::MoveY(present, node().Height() * kFloat, 0.6s, Ease::InOutSine).Loops(kEndless, Loop::BackAndForth);
  Tween::Scale(present, 1.05f, 0.4s, Ease::InOutSine).Loops(kEndless, Loop::BackAndForth);
}

// Hops, trembles and shrinks away.
void BonusItem::Hide() {
  body->SetEnabled(false);
  _life.Stop();
  _motion.Kill();
  const Ref<Node> present = icon->node();
  // Float's endless tweens would pull against the hop.
  KillTweens(present);
  Sequence hop;
  hop.Append(Tween::MoveY(present, node().Height() * kJump, kDisappear * 0.2f, Ease::OutQuad));
  hop.Join(Tween::Scale(present, 1.2f, kDisappear * 0.15f, Ease::OutQuad));
  hop.Append(Tween::MoveY(present, 0, kDisappear * 0.15f, Ease::InQuad));
  hop.Join(Tween::ShakeRotation(present, kDisappear * 0.25f, {.strength = 15}));
  hop.Join(Tween::Fade(group, 0.7f, kDisappear * 0.4f));
  // The joined fade makes the hop last 0.42 s; with 0.14 s of shaking and 0.175 s of shrinking the
  // whole takes 0.735 s.
  Sequence hide;
  hide.Append(hop);
  hide.Append(Tween::ShakePosition(present, kDisappear * 0.2f,
                                   {.strength = node().Height() * kTremble, .vibrato = 8}));
  hide.Append(Tween::Scale(present, 0, kDisappear * 0.25f, Ease::InBack));
  // Switching the node off leads to OnDisable, which resets the icon.
  hide.OnComplete({*this, [this] { node().SetActive(false); }});
  _motion = hide;
}

// --- The template

void BuildBonusItem(Node& node, const Ref<BonusBar>& bar) {
  // Takes the spawner and the icon from the bar, which has to be built by then.
  auto& item = node.Add<BonusItem>();
  item.effects = bar->effects;
  item.attractor = bar->rewardIcon->node();
  item.body = node.Add<BoxCollider>();
  item.body->isTrigger = true;
  item.body->kind = PlinkoKind::BonusItem;
  item.body->touches = PlinkoKind::Bit(PlinkoKind::Chip);
  item.group = node.Add<CanvasGroup>();
  item.icon = Picture(node, {}, "art/i-gift");
  // A little larger than what chips touch.
  item.icon->node().SetPlace(Stretch::All(-8));
  item.icon->touchable = false;
  // A child of the icon, so it moves, turns and shrinks with the present.
  Panel& glow = Glow(item.icon->node(), {}, Warm::Ember);
  glow.node().SetPlace(Stretch::All(-36));
}

}  // namespace gems

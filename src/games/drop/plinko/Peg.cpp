#include "games/drop/plinko/Peg.h"

#include "foundation/util/EnumerableUtils.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {

void Peg::Setup(float size, Vec2 at) {
  node().SetAnchoredPosition(at);
  node().SetSize({0, 0});
  body->radius = size * kPegColliderRadius;
  Tween::Size(node(), {size, size}, 0.2s);
}

void Peg::OnCollisionEnter(const Touching& touching) {
  if (touching.other.kind != PlinkoKind::Chip) return;
  AnimateCollision(touching);
  if (!soundFxs.empty()) FeedbackManager::Provider().Feed(EnumerableUtils::PickRandom(soundFxs));
}

void Peg::AnimateCollision(const Touching&) {
  for (const auto& part : {effectKnob, ring}) {
    KillTweens(part);
    KillTweens(part->node());
    part->color.a = 1;
  }
  effectKnob->node().SetScale(0.4f);
  Tween::Scale(effectKnob->node(), 1, 0.04s, Ease::OutSine);
  Tween::Fade(effectKnob, 0, 0.35s, Ease::OutSine).Delay(0.04s);
  ring->node().SetScale(0.55f);
  Tween::Scale(ring->node(), 1, 0.35s, Ease::OutCubic);
  Tween::Fade(ring, 0, 0.35s, Ease::InSine);
}

}  // namespace gems

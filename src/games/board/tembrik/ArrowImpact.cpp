/*
 * Shows where an arrow has struck. Splinters fly at every hit; one that pays adds sparks and a
 * spreading ring, both stronger for a higher multiplier. AddArrowImpact builds the three parts
 * once, and Show uses them again for each hit, so it has to clear what the last one left running.
 */
#include "games/board/tembrik/ArrowImpact.h"

#include "platform/tween/Tween.h"
#include "ui/theme/Blocks.h"

namespace gems {

void ArrowImpact::Show(Vec2 atWorld, float multiplier) {
  constexpr float kGreatest = 10;  // nothing looks better than this multiplier
  // The parts are children of this node, so the place is needed in its own coordinates.
  const Vec2 at = node().PointFromWorld(atWorld);
  splinters->Burst(at);
  // A hit that pays nothing leaves it at the splinters.
  if (multiplier <= 0) return;

  // A multiplier of 2.5 gives 0.25, which makes 19 sparks and a ring that grows to 1.5. From 10 on
  // it stays at 40 sparks and 2.4.
  const float strength = std::min(multiplier, kGreatest) / kGreatest;
  sparks->Emit(static_cast<int>(Lerp(12, 40, strength)), at);
  // Two calls, because the fade runs on the graphic and the growth on its node. Left alone, those
  // of an earlier hit would work against the new ones.
  KillTweens(ring);
  KillTweens(ring->node());
  ring->node().SetAnchoredPosition(at);
  Tween::Scale(ring->node(), Lerp(1.2f, 2.4f, strength), 0.4s, Ease::OutCubic).From(0.2f);
  // Ends at 0, so the ring is out of sight again until the next hit.
  Tween::Fade(Ref<Graphic>(ring), 0, 0.4s, Ease::InQuad).From(1);
}

ArrowImpact& AddArrowImpact(Node& scene) {
  Node& node = scene.AddChild("Impact", Place::Center({}, {}));
  auto& impact = node.Add<ArrowImpact>();
  // The number of splinters is fixed here for Burst, while the sparks get theirs from Show through
  // Emit. Strong gravity pulls the splinters down; the sparks are slowed by drag and hardly fall.
  impact.splinters = node.AddChild("Splinters", Stretch{})
                         .Add<ParticleBurst>(Pieces{.sprite = Sprite::Load("art/skill/splinter"),
                                                    .count = 9,
                                                    .life = {0.45f, 0.8f},
                                                    .size = {26, 58},
                                                    .speed = {260, 760},
                                                    .gravity = 1700,
                                                    .turn = {0, 360},
                                                    .spin = {-500, 500},
                                                    .fadeFrom = 0.7f});
  impact.sparks = node.AddChild("Sparks", Stretch{})
                      .Add<ParticleBurst>(Pieces{.sprite = Sprite::Load("art/spark"),
                                                 .colors = {Warm::Core, Warm::Light, Warm::Main},
                                                 .life = {0.4f, 0.9f},
                                                 .size = {20, 52},
                                                 .endSize = 0.2f,
                                                 .speed = {300, 1100},
                                                 .drag = 3,
                                                 .gravity = 200,
                                                 .spin = {-90, 90}});
  impact.ring = AddBody(node, "Ring", Place::Center({}, {240, 240}), Panel::kPill, [](const Mood&) {
                  return Panel::Layers{Bodies::Rim(Warm::Light, 1, 1, 12)};
                }).Get<Panel>();
  // Clear from the start, since nothing but the fade in Show should make it visible. It lies over
  // the scene, so it must not catch taps either.
  impact.ring->color.a = 0;
  impact.ring->touchable = false;
  return impact;
}

}  // namespace gems

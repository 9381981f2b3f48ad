/*
 * Builds the motions of won gems and amounts as sequences for the effects to run. The flights read
 * the positions of effect and attractor while they are being built, so the effect has to stand at
 * its start by then, and an attractor that moves later isn't followed. The slot animations lay
 * their steps out at fixed times, moving the whole effect, the shine and the words separately.
 * They finish by rewinding, because the same nodes serve the next win.
 */
#include "ui/effects/WinAnimations.h"

#include "platform/canvas/Text.h"
#include "ui/theme/Mood.h"

namespace gems {
namespace {

// Sets the value that the next step of the same property begins with.
constexpr Seconds kSet = 10ms;

float Rise() { return Random::Default().Between(0.6f, 1); }

// Puts everything back, the last step first.
Sequence Rewinding(const Sequence& animation) {
  // Relative steps would add up otherwise. The small animation lifts `shine` by 0.3 and SlotVFX
  // never puts it back, so after three wins it would stand 0.9 too high.
  animation.OnComplete([animation] { animation.Rewind(); });
  return animation;
}

// In a curve that sets out towards `bend` and arrives from there.
Tween Fly(const Ref<Node>& effect, Vec2 bend, Vec2 to, Seconds time) {
  const auto move = [&gem = *effect, from = effect->WorldPosition(), bend, to](float t) {
    // A quadratic Bézier curve: it leaves towards `bend` without reaching it. From {0, 0} over
    // {1.4, 4.1} to {4, 3}, half the time gives the middle of {0.7, 2.05} and {2.7, 3.55}, which
    // is {1.7, 2.8}.
    gem.SetWorldPosition(Lerp(Lerp(from, bend, t), Lerp(bend, to, t), t));
  };
  return Tween::Value(effect, 0, 1, time, Ease::Linear, move);
}

}  // namespace

Sequence DefaultAnimation(const Ref<Node>& effect, const Pop& pop) {
  Sequence motion;
  motion.Append(Tween::Scale(effect, pop.scale, 0.2s, Ease::OutCubic));
  motion.Join(Tween::MoveWorldY(effect, pop.upMove, 0.75s, Ease::OutCubic).Relative());
  // Starts when the longer of the two steps above is done, at 0.75 s. The shrinking beside it
  // takes 0.3 s, so the whole lasts 1.05 s.
  motion.Append(Tween::MoveWorldY(effect, pop.downMove, 0.2s, Ease::InCubic).Relative());
  motion.Join(Tween::Scale(effect, pop.finalScale, 0.3s, Ease::InCubic));
  return motion;
}

// --- To an attractor

Sequence ReactiveAttractMoveAnimation(const Ref<Node>& effect, const Ref<Node>& attractor) {
  Sequence motion;
  motion.Append(Tween::Scale(effect, 1.2f, 0.2s, Ease::OutCubic));
  motion.Join(Tween::MoveWorldY(effect, Rise(), 0.5s, Ease::OutCubic).Relative());
  // Begins at 0.5 s, after the rise and not after the shorter growth, so the two moves don't pull
  // at the same position.
  motion.Append(Tween::MoveWorld(effect, attractor->WorldPosition(), 0.5s, Ease::OutCubic));
  return motion;
}

Sequence AttractedArcMoveAnimation(const Ref<Node>& effect, const Ref<Node>& attractor) {
  const Vec2 from = effect->WorldPosition(), to = attractor->WorldPosition();
  // From {0, 0} to {4, 3} the bend is at {1.4, 4.1}. Taking the higher end keeps it above both,
  // whether the flight goes up or down.
  const Vec2 over{Lerp(from.x, to.x, 0.35f), std::max(from.y, to.y) + 1.1f};
  Sequence motion;
  motion.Append(Tween::Scale(effect, 1, 0.18s, Ease::OutBack));
  motion.Append(Fly(effect, over, to, 0.5s));
  // Swells and settles in place once it has arrived, so the run ends 0.16 s after the landing.
  motion.Append(Tween::Scale(effect, 1.15f, 0.08s, Ease::OutQuad));
  motion.Append(Tween::Scale(effect, 1, 0.08s, Ease::InQuad));
  return motion;
}

Sequence DirectAttractMoveAnimation(const Ref<Node>& effect, const Ref<Node>& attractor) {
  Sequence motion;
  motion.Append(Tween::MoveWorld(effect, attractor->WorldPosition(), 0.5s, Ease::OutCubic));
  // Runs along with the move. The eases differ: at half time 87.5 % of the way is behind it, but
  // only 12.5 % of the shrinking, so it stays visible until it is close.
  motion.Join(Tween::Scale(effect, 0, 0.5s, Ease::InCubic));
  return motion;
}

Sequence FromBelowAttractMoveAnimation(const Ref<Node>& effect, const Ref<Node>& attractor) {
  const Vec2 from = effect->WorldPosition(), to = attractor->WorldPosition();
  // Straight below the target, so the flight ends going straight up. From y 0 to 5 the bend is at
  // min(2, 4) = 2; from y 8 down to 5 it is min(6.8, 4) = 4, still a unit below.
  const Vec2 below{to.x, std::min(Lerp(from.y, to.y, 0.4f), to.y - 1)};
  Sequence motion;
  motion.Append(Tween::Scale(effect, 1, 0.15s, Ease::OutBack));
  motion.Append(Fly(effect, below, to, 0.45s));
  return motion;
}

// --- Over a slot

Sequence SmallSlotAnimation(const SlotTextAnimationParams& win) {
  // The names are bound by position, so they have to follow the order of fields in
  // SlotTextAnimationParams.
  const auto& [effect, shine, group, text, rise, turnsGold] = win;
  const Ref<Node> words = text->node();
  Sequence motion;
  motion.Insert(0s, Tween::MoveWorldY(effect, rise, 0.2s, Ease::OutCubic).Relative());
  // Shares its start with the next step and has to come before it: the effect jumps to 0.4 and
  // grows from there to 0.7, whatever scale Play gave it.
  motion.Insert(0s, Tween::Scale(effect, 0.4f, kSet, Ease::AtOnce));
  motion.Insert(0s, Tween::Scale(effect, 0.7f, 0.2s, Ease::OutQuad));
  motion.Insert(0s, Tween::Fade(group, 0, kSet, Ease::AtOnce));
  // The group holds only what is behind the amount, so the text needs the same fades of its own.
  motion.Insert(0s, Tween::Fade(text, 0, kSet, Ease::AtOnce));
  motion.Insert(0s, Tween::Fade(group, 1, 0.2s));
  motion.Insert(0s, Tween::Fade(text, 1, 0.2s));

  // These scales multiply with that of the whole: 1.2 * 0.7 makes 0.84 for the shine, 1.1 * 0.7
  // makes 0.77 for the words.
  motion.Insert(0.2s, Tween::Scale(shine, 1.2f, 0.2s, Ease::OutQuad));
  motion.Insert(0.2s, Tween::Scale(words, 1.1f, 0.2s, Ease::OutQuad));
  motion.Insert(0.2s, Tween::MoveLocalY(shine, 0.3f, 0.6s, Ease::OutQuad).Relative());
  motion.Insert(0.2s, Tween::MoveLocalY(words, 0.2f, 0.6s, Ease::OutQuad).Relative());

  // The drift from 0.2 s has taken its 0.6 s by now, so the fade begins as the movement stops and
  // ends at 1 s.
  motion.Insert(0.8s, Tween::Fade(group, 0, 0.2s));
  motion.Insert(0.8s, Tween::Fade(text, 0, 0.2s));
  motion.Insert(0.8s, Tween::Scale(shine, 0.8f, 0.2s, Ease::InQuad));
  motion.Insert(0.8s, Tween::Scale(words, 0.8f, 0.2s, Ease::InQuad));
  return Rewinding(motion);
}

Sequence MediumSlotAnimation(const SlotTextAnimationParams& win) {
  const auto& [effect, shine, group, text, rise, turnsGold] = win;
  const Ref<Node> words = text->node();
  Sequence motion;
  motion.Insert(0s, Tween::MoveWorldY(effect, rise, 0.2s, Ease::OutCubic).Relative());
  motion.Insert(0s, Tween::Scale(effect, 0.4f, kSet, Ease::AtOnce));
  motion.Insert(0s, Tween::Scale(effect, 0.7f, 0.3s, Ease::OutBack));
  // Each part is moved 300 aside at once and then back by the same amount, the shine from the left
  // and the words from the right. The pairs must cancel out, or the parts wouldn't meet where
  // PlaceAs put them.
  motion.Insert(0s, Tween::MoveLocalX(shine, -300, kSet, Ease::AtOnce).Relative());
  motion.Insert(0s, Tween::MoveLocalX(words, 300, kSet, Ease::AtOnce).Relative());
  motion.Insert(0s, Tween::MoveLocalX(shine, 300, 0.2s, Ease::OutQuart).Relative());
  motion.Insert(0s, Tween::MoveLocalX(words, -300, 0.2s, Ease::OutQuart).Relative());
  motion.Insert(0s, Tween::Fade(group, 0, kSet, Ease::AtOnce));
  motion.Insert(0s, Tween::Fade(text, 0, kSet, Ease::AtOnce));
  motion.Insert(0s, Tween::Fade(group, 1, 0.3s));
  motion.Insert(0s, Tween::Fade(text, 1, 0.3s));

  const Punch clash{.vibrato = 2, .elasticity = 0.5f};
  // Waits until the whole has grown and faded in, at 0.3 s. The parts have met by 0.2 s.
  motion.Insert(0.3s, Tween::PunchScale(shine, 0.15f, 0.2s, clash));
  motion.Insert(0.3s, Tween::PunchScale(words, 0.15f, 0.2s, clash));
  // Without a gain the text keeps the light of its own colour. Rewinding takes the tint away
  // again.
  if (turnsGold) motion.Insert(0.3s, Tween::Tint(text, Warm::Light, 0.2s));

  motion.Insert(0.5s, Tween::MoveLocalY(shine, 0.5f, 0.2s, Ease::InOutSine).Relative());
  motion.Insert(0.5s, Tween::MoveLocalY(words, 0.3f, 0.2s, Ease::InOutSine).Relative());

  motion.Insert(0.7s, Tween::Scale(shine, 1.2f, 0.2s, Ease::OutQuad));
  motion.Insert(0.7s, Tween::Scale(words, 1.2f, 0.2s, Ease::OutQuad));
  // Gone at once, in the moment when the swelling to 1.2 ends, with no fade.
  motion.Insert(0.9s, Tween::Fade(group, 0, kSet, Ease::AtOnce));
  motion.Insert(0.9s, Tween::Fade(text, 0, kSet, Ease::AtOnce));
  return Rewinding(motion);
}

Sequence BigSlotAnimation(const SlotTextAnimationParams& win) {
  const auto& [effect, shine, group, text, rise, turnsGold] = win;
  const Ref<Node> words = text->node();
  Sequence motion;
  // Neither `rise` nor `turnsGold` is used here: the whole stays where it was placed, and the
  // parts do the rising.
  motion.Insert(0s, Tween::Scale(effect, 1, 0.2s, Ease::OutBack));
  motion.Insert(0s, Tween::ShakeRotation(effect, 0.2s, {.strength = 8, .vibrato = 8}));

  // Hidden by scale and not by the group's opacity, until the whole has sprung up at 0.2 s.
  motion.Insert(0s, Tween::Scale(shine, 0, kSet, Ease::AtOnce));
  motion.Insert(0s, Tween::Rotate(shine, -10, kSet, Ease::AtOnce));
  motion.Insert(0.2s, Tween::Scale(shine, 1.1f, 0.45s, Ease::OutBack));
  motion.Insert(0.2s, Tween::Rotate(shine, 5, 0.2s, Ease::OutQuint));
  // The steps of the shine follow one another without overlap: growth until 0.65 s, punch until
  // 0.85 s, rise until 1.25 s, turn until 1.45 s. Then it rests until 1.7 s, so a longer step
  // means moving the later ones.
  motion.Insert(0.65s, Tween::PunchScale(shine, 0.3f, 0.2s, {.vibrato = 3, .elasticity = 0.7f}));
  motion.Insert(0.85s, Tween::MoveWorldY(shine, 0.8f, 0.4s, Ease::OutQuint).Relative());
  motion.Insert(1.25s, Tween::Turn(shine, 360, 0.2s, Ease::InOutQuad));
  motion.Insert(1.7s, Tween::Scale(shine, 0.1f, 0.45s, Ease::InQuint));

  motion.Insert(0s, Tween::Scale(words, 0, kSet, Ease::AtOnce));
  motion.Insert(0s, Tween::Fade(text, 0, kSet, Ease::AtOnce));
  motion.Insert(0.15s, Tween::Scale(words, 0.9f, 0.45s, Ease::OutBack));
  motion.Insert(0.15s, Tween::Fade(text, 1, 0.2s));
  // The same distance, time and ease as for the shine, so the amount stays on it while both rise.
  motion.Insert(0.85s, Tween::MoveWorldY(words, 0.8f, 0.4s, Ease::OutQuint).Relative());
  motion.Insert(1.7s, Tween::Scale(words, 0.1f, 0.45s, Ease::InQuint));
  motion.Insert(1.7s, Tween::Fade(text, 0, 0.2s));
  // Takes the gem fountain along, which is in the group but not under `shine`. The fades are done
  // at 1.9 s; the shrinking goes on to 2.15 s and so sets the length of the run.
  motion.Insert(1.7s, Tween::Fade(group, 0, 0.2s));
  return Rewinding(motion);
}

}  // namespace gems

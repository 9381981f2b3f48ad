/*
 * Animates one floor from the hook to its place in the tower, or off it. Renew makes it ready on
 * the hook, Fall brings it down, and then either Land or SlideOff follows. Floors are used again,
 * so Renew has to undo what an earlier life left running. Two groups do the fading: lights for the
 * lit picture with its glow, whole for everything.
 */
#include "games/board/glendor/GlendorFloor.h"

#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kFaces = 4;
constexpr Seconds kFall = 0.5s;

}  // namespace

void GlendorFloor::Renew() {
  KillTweens(node());
  // A Leave that is still fading would otherwise hide the floor and switch it off while it hangs
  // on the crane.
  KillTweens(whole);
  KillTweens(lights);
  // One number for both pictures, since the lit one lies exactly over the dark one.
  const int face = Random::Default().Whole(1, kFaces + 1);
  blockImage->sprite = Sprite::Load(Format("art/paths/floor-{0}", face));
  litImage->sprite = Sprite::Load(Format("art/paths/floor-{0}-lit", face));
  lights->alpha = 0;
  Tween::Fade(whole, 1, 0.12s).From(0);
  Tween::Scale(node(), 1, 0.24s, Ease::OutBack).From(0.35f);
}

// The target is in the parent's coordinates, so the floor must already belong to the tower. It
// also turns upright, as the hook may have let go at a slant.
Task<> GlendorFloor::Fall(Vec2 to) {
  Sequence fall;
  fall.Append(Tween::Move(node(), to, kFall, Ease::InQuad));
  fall.Join(Tween::Rotate(node(), 0, kFall, Ease::InSine));
  co_await fall.Await(DestroyToken());
}

void GlendorFloor::Land() {
  Sequence press;
  press.Append(Tween::Scale(node(), {1.03f, 0.94f}, 0.06s, Ease::OutSine));
  press.Append(Tween::Scale(node(), 1, 0.1s, Ease::InOutSine));
  // The delay is the length of the press, 0.06 + 0.1 s: the lights come on when the floor has its
  // shape again.
  SwitchLights(true, 0.16s);
  // From the two lower corners, 130 to each side and 90 below the middle.
  dust->Burst(Vec2{-0.5f, -0.5f} * kSize);
  dust->Burst(Vec2{0.5f, -0.5f} * kSize);
}

Task<> GlendorFloor::SlideOff() {
  // A floor exactly in the middle goes to the right.
  const float side = node().anchoredPosition().x >= 0 ? 1.0f : -1.0f;
  Sequence slide;
  // Both moves are relative: first 156 sideways and 72 up, then 100 further out and 900 down while
  // it tips over.
  slide.Append(Tween::Move(node(), Vec2{side * 0.6f, 0.4f} * kSize, kFall * 0.15f, Ease::OutSine).Relative());
  slide.Append(Tween::Move(node(), {side * 100, -5 * kSize.y}, kFall * 0.7f, Ease::InQuad).Relative());
  slide.Join(Tween::Rotate(node(), -45 * side, kFall * 0.3f, Ease::InQuad));
  co_await slide.Await(DestroyToken());
  node().SetActive(false);
}

void GlendorFloor::Flicker() {
  // Four passes, an even number, so the lights end as bright as they began.
  Tween::Fade(lights, 0.15f, 0.07s, Ease::InOutSine).Loops(4, Loop::BackAndForth);
}

void GlendorFloor::SwitchLights(bool areOn, Seconds after) {
  // Also drops a change that still waits for its delay, so the last call wins.
  KillTweens(lights);
  Tween::Fade(lights, areOn ? 1 : 0, areOn ? 0.2s : 0.1s).Delay(after);
}

void GlendorFloor::Leave() {
  // Switched off only after the fade.
  Tween::Fade(whole, 0, 0.2s).OnComplete({*this, [this] { node().SetActive(false); }});
}

void BuildGlendorFloor(Node& node) {
  const Place all = Place::Center({}, GlendorFloor::kSize);
  node.SetPlace(all);
  auto& floor = node.Add<GlendorFloor>();
  floor.whole = node.Add<CanvasGroup>();
  floor.blockImage = Picture(node, all, "art/paths/floor-1");
  Node& lights = node.AddChild("Lights", all);
  floor.lights = lights.Add<CanvasGroup>();
  floor.litImage = Picture(lights, all, "art/paths/floor-1-lit");
  Glow(lights, Place::Center({0, -14}, {520, 300}), Warm::Ember.WithAlpha(0.35f));
  floor.dust = node.AddChild("Dust", Place::Center({}, {10, 10}))
                   .Add<ParticleBurst>(Pieces{
                       .sprite = Sprite::Load("art/paths/dust"),
                       .count = 3,
                       .life = {0.3f, 0.5f},
                       .size = {50, 90},
                       .endSize = 1.6f,
                       .spread = 140,
                       .speed = {60, 200},
                       .drag = 3,
                       .fadeFrom = 0,
                   });
}

}  // namespace gems

/*
 * Animates the two actors at the anvil. The smith goes from one stance to the next through Take,
 * and leaps through Jump. The sword derives picture, light and size from the number of blows in
 * Show, which Renew and Heat both use. Neither actor calls the other: who starts Swing has to call
 * Heat or Break kImpact later, so that the sword answers when the hammer is down.
 */
#include "games/board/forge/Smith.h"

#include <cmath>

#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kHottest = 5;  // the last picture of a blade

}  // namespace

// ---------------------------------------------------------------- the smith

void Smith::Rest() {
  hen->StandUp();
  hen->SetFace(Hen::Face::Firm);
  // Stops the fall that Despair may still have running, which would pull the goggles down again.
  KillTweens(goggles);
  goggles->SetAnchoredY(0);
  Take(kRest, 0.2s, Ease::OutSine);
}

// Far over her head, and down on the blade with all her weight.
void Smith::Swing() {
  // Up in 250 ms, down in the 100 ms left until kImpact, and back to rest in the 250 ms left until
  // kSwing. Whoever changes kRise moves only the top of the swing, not the blow.
  constexpr Seconds kRise = 250ms;
  hen->SetFace(Hen::Face::Firm);
  Sequence blow;
  blow.Append(Take({.wing = 46, .hammer = -6, .lean = -9}, kRise, Ease::OutQuad));
  // The hammer hangs on a mirrored wing, so its turn counts against the wing's: from 46 + 6 = 52
  // degrees up to 15 - 74 = -59, a sweep of 111.
  blow.Append(Take({.wing = 15, .hammer = 74, .lean = 7}, kImpact - kRise, Ease::InQuad));
  blow.Append(Take(kRest, kSwing - kImpact, Ease::OutBack));
}

// She leans from her feet on.
Sequence Smith::Take(Stance stance, Seconds time, Ease ease) {
  // The figure turns around its middle, which alone would push the feet backwards. Moving it
  // forwards by half its height times the sine of the lean keeps them in place: at a height of 400
  // and 7 degrees, 200 * 0.122 = 24.
  const float middle = hen->figure->Height() / 2;
  Sequence all;
  all.Append(Tween::Rotate(hen->nearWing, stance.wing, time, ease));
  all.Join(Tween::Rotate(hammer, stance.hammer, time, ease));
  all.Join(Tween::Rotate(hen->figure, -stance.lean, time, ease));
  // Moves x only. The height belongs to Jump, so both can run at once, as in Cheer.
  all.Join(Tween::MoveX(hen->figure, middle * std::sin(stance.lean * kDegToRad), time, ease));
  return all;
}

void Smith::Nod() {
  hen->SetFace(Hen::Face::Happy);
  Jump(24, 1);
}

// The hammer goes up in triumph.
void Smith::Cheer() {
  hen->SetFace(Hen::Face::Happy);
  Take({.wing = 25, .hammer = 40, .lean = -4}, 0.2s, Ease::OutBack);
  Jump(50, 2);
}

// From the ground, also when she is still in the air from the last one.
void Smith::Jump(float height, int times) {
  // One jump is two passes, up and down, so the number of loops is even and she ends on the
  // ground. Two jumps take 4 * 0.14 = 0.56 s.
  Tween::MoveY(hen->figure, height, 0.14s, Ease::OutQuad).From(0).Loops(2 * times, Loop::BackAndForth);
}

void Smith::Despair() {
  hen->SetFace(Hen::Face::Hurt);
  Take({.wing = -16, .hammer = 96, .lean = 5}, 0.35s, Ease::OutBounce);
  Tween::MoveY(goggles, -30, 0.25s, Ease::OutBounce);
}

Smith& AddSmith(Node& parent, Vec2 feet, float scale) {
  Hen& hen = AddHen(parent, feet, scale, HenLook::Snow);
  auto& smith = hen.node().Add<Smith>();
  smith.hen = hen;
  Hang(*hen.body, "art/paths/smith-apron");
  smith.goggles = Hang(*hen.head, "art/paths/smith-goggles").node();
  // Mirrors both wings, and with them what hangs on them. The angles of a Stance count on that.
  for (const auto& arm : {hen.nearWing, hen.farWing}) arm->SetScale({-1, 1});
  smith.hammer = Hang(*hen.nearWing, "art/paths/hammer", {20, 75}, {95, 292}).node();
  smith.hammer->SetAsFirstSibling();
  // The same angle as in Rest, so that the hammer is right before the first stance is taken.
  smith.hammer->SetRotation(Smith::kRest.hammer);
  return smith;
}

// ---------------------------------------------------------------- the sword

void ForgeSword::Renew(int risk) {
  _risk = risk;
  blade->SetEnabled(true);
  // A Rise that is still running would carry the sword off the anvil again.
  KillTweens(node());
  node().SetAnchoredY(_anvil);
  node().SetRotation(0);
  Show(0);
}

// The light goes on growing when the blade has its last picture.
void ForgeSword::Show(int blows) {
  // Risks above 2 share the third set of pictures, and blows above 5 the last picture: risk 1
  // after 7 blows loads sword-2-5.
  blade->sprite =
      Sprite::Load(Format("art/paths/sword-{0}-{1}", std::min(_risk, 2) + 1, std::min(blows, kHottest)));
  // 0.44 after the first blow and full after the fifth. Without a blow the light is off, not at
  // 0.3. Its size has no such limit: 0.85 after one blow, 1.2 after eight.
  const float warmth = std::min(1.0f, 0.3f + 0.14f * static_cast<float>(blows));
  for (const auto& light : {heat, glow}) Tween::Fade(light, blows == 0 ? 0 : warmth, 0.2s);
  Tween::Scale(heat->node(), 0.8f + 0.05f * static_cast<float>(blows), 0.2s, Ease::OutBack);
}

void ForgeSword::Heat(int blows) {
  Show(blows);
  // 18 sparks at the first blow, 34 at the fifth. Set each time, since Rise leaves its own count
  // behind.
  sparks->pieces.count = 14 + 4 * blows;
  sparks->Burst();
  // A blow that follows quickly starts its flash afresh at full size.
  KillTweens(flash);
  Tween::Scale(flash, 0, 0.3s, Ease::InQuad).From(1);
  // Only the blade is knocked down; the node with lights and sparks stays where it is.
  Tween::PunchPosition(blade->node(), {0, -14}, 0.25s, {.vibrato = 3});
}

void ForgeSword::Break() {
  // Hides the picture alone. The node has to stay active, for the shards burst from a child of it.
  blade->SetEnabled(false);
  for (const auto& light : {heat, glow}) Tween::Fade(light, 0, 0.2s);
  shards->Burst();
}

void ForgeSword::Rise() {
  constexpr Seconds kTime = 0.35s;
  // Counted from _anvil and not from where the sword is, so a second call doesn't lift it higher.
  Tween::MoveY(node(), _anvil + 190, kTime, Ease::OutBack);
  Tween::Rotate(node(), 14, kTime, Ease::OutBack);
  Tween::Scale(heat->node(), 1.7f, kTime, Ease::OutBack);
  for (const auto& light : {heat, glow}) Tween::Fade(light, 1, kTime);
  sparks->pieces.count = 40;
  sparks->Burst();
}

ForgeSword& AddForgeSword(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Sword", place);
  auto& sword = node.Add<ForgeSword>();
  sword._anvil = place.at.y;
  // The order of the children is the order in depth: heat behind the blade, glow before it, and
  // flash, sparks and shards in front.
  Node& heat = node.AddChild("Heat", Place::Center({}, place.size));
  sword.heat = heat.Add<CanvasGroup>();
  sword.heat->alpha = 0;
  Glow(heat, Place::Center({20, 0}, {900, 480}), Warm::Deep);
  sword.blade = Picture(node, Place::Center({}, place.size), "art/paths/sword-1-0");
  Node& glow = node.AddChild("Glow", Place::Center({}, place.size));
  sword.glow = glow.Add<CanvasGroup>();
  sword.glow->alpha = 0;
  Glow(glow, Place::Center({70, 0}, {600, 150}), Warm::Deep);

  // Where the hammer meets the blade, from the middle of the sword. Flash and sparks share it.
  constexpr Vec2 kHit{48, 20};
  sword.flash = node.AddChild("Flash", Place::Center(kHit, {10, 10}));
  // Unseen until Heat lets it shrink from 1 back to 0.
  sword.flash->SetScale(0);
  Glow(*sword.flash, Place::Center({}, {660, 600}), Warm::Deep);
  Glow(*sword.flash, Place::Center({}, {260, 130}), Warm::Light);
  sword.sparks = node.AddChild("Sparks", Place::Center(kHit, {10, 10}))
                     .Add<ParticleBurst>(Pieces{
                         .sprite = Sprite::Load("art/spark"),
                         .count = 22,
                         .colors = {Warm::Core, Warm::Light},
                         .life = {0.4f, 0.8f},
                         .size = {24, 52},
                         .endSize = 0.3f,
                         .spread = 210,
                         .speed = {500, 1100},
                         .gravity = 1600,
                         .spin = {-200, 200},
                     });
  sword.shards = node.AddChild("Shards", Place::Center({}, {10, 10}))
                     .Add<ParticleBurst>(Pieces{
                         .sprite = Sprite::Load("art/paths/shard"),
                         .count = 5,
                         .life = {0.9f, 1.1f},
                         .size = {130, 190},
                         .area = {420, 20},
                         .spread = 120,
                         .speed = {600, 1100},
                         .gravity = 2600,
                         .turn = {0, 360},
                         .spin = {-500, 500},
                         .fadeFrom = 0.8f,
                     });
  return sword;
}

}  // namespace gems

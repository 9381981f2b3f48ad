#include "games/board/forge/Smith.h"

#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr int kHottest = 5;        // the last picture of a blade
constexpr float kHammerRests = 29;  // degrees

}  // namespace

// ---------------------------------------------------------------- the smith

void Smith::Rest() {
  hen->StandUp();
  hen->SetPose(Hen::Pose::Stand);
  hen->SetFace(Hen::Face::Firm);
  KillTweens(goggles);
  goggles->SetAnchoredY(0);
}

void Smith::Swing() {
  for (const auto& part : {hen->nearWing, hammer}) KillTweens(part);
  constexpr Seconds kRise = 250ms, kFall = kImpact - kRise, kRebound = kSwing - kImpact;
  Sequence blow;
  blow.Append(Tween::Rotate(hen->nearWing, 30, kRise, Ease::OutQuad));
  blow.Join(Tween::Rotate(hammer, -40, kRise, Ease::OutQuad));
  blow.Append(Tween::Rotate(hen->nearWing, -20, kFall, Ease::InQuad));
  blow.Join(Tween::Rotate(hammer, 62, kFall, Ease::InQuad));
  blow.Append(Tween::Rotate(hen->nearWing, 0, kRebound, Ease::OutSine));
  blow.Join(Tween::Rotate(hammer, kHammerRests, kRebound, Ease::OutSine));
}

void Smith::Nod() { hen->Hop(0.25s, 24); }

void Smith::Cheer() {
  hen->Hop(0.35s, 60).OnComplete({*this, [this] { hen->SetFace(Hen::Face::Happy); }});
}

void Smith::Despair() {
  hen->SetFace(Hen::Face::Hurt);
  Tween::MoveY(goggles, -30, 0.25s, Ease::OutBounce);
}

Smith& AddSmith(Node& parent, Vec2 feet, float scale) {
  Hen& hen = AddHen(parent, feet, scale, HenLook::Snow);
  auto& smith = hen.node().Add<Smith>();
  smith.hen = hen;
  Hang(*hen.body, "art/paths/smith-apron");
  smith.goggles = Hang(*hen.head, "art/paths/smith-goggles").node();
  for (const auto& arm : {hen.nearWing, hen.farWing}) arm->SetScale({-1, 1});
  smith.hammer = Hang(*hen.nearWing, "art/paths/hammer", {20, 75}, {95, 292}).node();
  smith.hammer->SetAsFirstSibling();
  smith.hammer->SetRotation(kHammerRests);
  return smith;
}

// ---------------------------------------------------------------- the sword

void ForgeSword::Renew(int risk) {
  _risk = risk;
  blade->SetEnabled(true);
  Show(0);
}

void ForgeSword::Show(int blows) {
  const int heated = std::min(blows, kHottest);
  blade->sprite = Sprite::Load(Format("art/paths/sword-{0}-{1}", std::min(_risk, 2) + 1, heated));
  Tween::Fade(heat, heated == 0 ? 0 : Lerp(0.35f, 1.0f, static_cast<float>(heated) / kHottest), 0.2s);
}

void ForgeSword::Heat(int blows) {
  Show(blows);
  sparks->Burst();
  KillTweens(flash);
  Tween::Scale(flash, 0, 0.3s, Ease::InQuad).From(1);
}

void ForgeSword::Break() {
  blade->SetEnabled(false);
  Tween::Fade(heat, 0, 0.2s);
  shards->Burst();
}

ForgeSword& AddForgeSword(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Sword", place);
  auto& sword = node.Add<ForgeSword>();
  Node& heat = node.AddChild("Heat", Place::Center({}, place.size));
  sword.heat = heat.Add<CanvasGroup>();
  sword.heat->alpha = 0;
  Glow(heat, Place::Center({20, 0}, {860, 420}), Warm::Ember);
  sword.blade = Picture(node, Place::Center({}, place.size), "art/paths/sword-1-0");

  constexpr Vec2 kHit{48, 20};
  sword.flash = node.AddChild("Flash", Place::Center(kHit, {10, 10}));
  sword.flash->SetScale(0);
  Glow(*sword.flash, Place::Center({}, {660, 600}), Warm::Deep);
  Glow(*sword.flash, Place::Center({}, {260, 130}), Warm::Light);
  sword.sparks = node.AddChild("Sparks", Place::Center(kHit, {10, 10})).Add<ParticleBurst>(Pieces{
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
  sword.shards = node.AddChild("Shards", Place::Center({}, {10, 10})).Add<ParticleBurst>(Pieces{
      .sprite = Sprite::Load("art/paths/shard"),
      .count = 5,
      .life = {0.9f, 1.1f},
      .size = {90, 130},
      .area = {420, 20},
      .spread = 120,
      .speed = {500, 900},
      .gravity = 2600,
      .turn = {0, 360},
      .spin = {-500, 500},
      .fadeFrom = 0.8f,
  });
  return sword;
}

}  // namespace gems

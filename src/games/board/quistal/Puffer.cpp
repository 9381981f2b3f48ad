#include "games/board/quistal/Puffer.h"

#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {

void Puffer::OnEnable() {
  Rest();
  for (const auto& [fin, degrees] : {std::pair{leftFin, -14.0f}, {rightFin, 14.0f}}) {
    KillTweens(fin);
    Tween::Rotate(fin, degrees, 0.7s, Ease::InOutSine).From(-degrees * 0.3f).Loops(kEndless, Loop::BackAndForth);
  }
}

void Puffer::Blow() {
  if (face->sprite == _glad) return;
  Show(_blowing, 0.4s);
  CompleteTweens(face->node());
  Tween::PunchScale(face->node(), {0.04f, -0.05f}, 0.35s, {.vibrato = 2});
}

void Puffer::Cheer() {
  Show(_glad, 0.7s);
  CompleteTweens(face->node());
  Tween::MoveY(face->node(), 26, 0.14s, Ease::OutSine).Relative().Loops(4, Loop::BackAndForth);
}

void Puffer::Show(const Sprite& picture, Seconds time) {
  KillTweens(*this);
  face->sprite = picture;
  Tween::After(time, {*this, &Puffer::Rest}).Id(*this);
}

void Puffer::Rest() { face->sprite = _idle; }

// --- The figure

Puffer& AddPuffer(Node& parent, const Place& place) {
  constexpr float kScale = 0.92f;
  Node& figure = parent.AddChild("Puffer", place);
  auto& puffer = figure.Add<Puffer>();
  const auto addFin = [&](float x, float shoulder) -> Image& {
    return Picture(figure, {.at = {x, -44}, .size = {110, 120}, .pivot = {shoulder, 0.617f}}, "art/skill/puffer-fin");
  };
  puffer.leftFin = addFin(-142, 0.873f).node();
  Image& right = addFin(142, 0.127f);
  right.flipX = true;
  puffer.rightFin = right.node();
  puffer.face = Picture(figure, {.at = {}, .size = Vec2{400, 360} * kScale, .pivot = {0.5f, 1 - 196.0f / 360}},
                        "art/skill/puffer-idle");
  return puffer;
}

}  // namespace gems

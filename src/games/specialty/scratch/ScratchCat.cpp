/*
 * Moves a cat that follows the state of a card. OnUpdate compares the card's place with that of
 * the last frame and calls Come or Duck only when it has changed. The other methods are reactions
 * called from outside, and they move the same head, ears and paws.
 */
#include "games/specialty/scratch/ScratchCat.h"

#include <cmath>

#include "platform/tween/Sequence.h"

namespace gems {
namespace {

// More than the height of the head, so that nothing of it is left in sight.
constexpr float kHidden = -270;  // from where the head stands

}  // namespace

bool ScratchCat::IsCardInPlace() const {
  return card->node().active() && !card->IsLeaving() && std::abs(card->node().anchoredPosition().x) < 12;
}

void ScratchCat::OnUpdate() {
  const bool isInPlace = IsCardInPlace();
  if (std::exchange(_isThere, isInPlace) != isInPlace) isInPlace ? Come() : Duck();
}

void ScratchCat::Come() {
  faces.Set(Face::Calm);
  for (const auto& pupil : pupils) pupil->SetAnchoredPosition({});
  KillTweens(head);
  Tween::MoveY(head, 0, 0.3s, Ease::OutBack).Delay(0.15s);
  for (const auto& paw : paws) {
    KillTweens(paw);
    Tween::Scale(paw, 1, 0.15s, Ease::OutBack).Delay(0.3s);
  }
}

void ScratchCat::Duck() {
  KillTweens(head);
  Tween::MoveY(head, kHidden, 0.15s, Ease::InQuad);
  for (const auto& paw : paws) {
    KillTweens(paw);
    Tween::Scale(paw, {1, 0}, 0.08s);
  }
}

void ScratchCat::Watch(Vec2 at) {
  constexpr float kFar = 400, kLook = 11;
  for (size_t i = 0; i < pupils.size(); ++i) {
    // The pupil moves by 11 at most: something 200 away shifts it by 5.5, and from 400 on it stays
    // at 11. Each pupil needs the eye of the same index.
    const Vec2 way = at - eyes[i]->ToCanvas() * Vec2{};
    pupils[i]->SetAnchoredPosition(way * (kLook / std::max(kFar, way.Length())));
  }
}

void ScratchCat::HoldBreath() {
  CompleteTweens(ears);
  Sequence breath;
  breath.Append(Tween::MoveY(ears, 8, 0.1s, Ease::OutBack));
  for (const auto& eye : eyes) breath.Join(Tween::Scale(eye, 1.08f, 0.1s, Ease::OutBack));
  breath.Wait(0.7s);
  breath.Append(Tween::MoveY(ears, 0, 0.3s));
  for (const auto& eye : eyes) breath.Join(Tween::Scale(eye, 1, 0.3s));
}

void ScratchCat::Rejoice() {
  faces.Set(Face::Glad);
  // An even number of loops ends where it began. The head nods for 1 s, the paws drum for 2 s,
  // every other one half a beat later.
  Tween::MoveY(head, 14, 0.125s, Ease::OutSine).Loops(8, Loop::BackAndForth);
  // Both drum on the edge.
  for (size_t i = 0; i < paws.size(); ++i) {
    Tween::MoveY(paws[i], 22, 0.125s, Ease::OutSine)
        .Relative()
        .Delay(i % 2 == 0 ? 0s : 0.125s)
        .Loops(16, Loop::BackAndForth);
  }
}

void ScratchCat::Grieve() {
  faces.Set(Face::Hurt);
  Tween::MoveY(head, -14, 0.2s, Ease::OutSine);
}

}  // namespace gems

/*
 * Moves a hand over the foil in a zigzag, either as a hint or to rub for the player. Show and
 * Scratch share the path that Move builds, and Stop ends both.
 */
#include "games/specialty/scratch/ScratchHand.h"

namespace gems {

Sequence ScratchHand::Move(int turns, Seconds grow, Seconds stroke) {
  Stop();
  const Rect area = mask->node().RectIn(*node().parent());
  const auto corner = [&](int turn) {
    const float share = static_cast<float>(turn) / static_cast<float>(turns - 1);
    // Even turns are at the left edge, odd ones at the right. With 3 turns the heights are top,
    // middle and bottom; fewer than 2 would divide by zero.
    return Vec2{turn % 2 == 0 ? area.min.x : area.max.x, Lerp(area.max.y, area.min.y, share)};
  };
  node().SetActive(true);
  node().SetLocalPosition(corner(0));
  node().SetScale(0);
  Sequence motion;
  motion.Append(Tween::Scale(node(), 1, grow, Ease::OutBack));
  for (int turn = 0; turn < turns; ++turn) {
    motion.Append(Tween::MoveLocal(node(), corner(turn), stroke, Ease::InOutSine));
  }
  motion.Append(Tween::Scale(node(), 0, grow, Ease::InBack));
  motion.OnComplete({*this, &ScratchHand::Stop});
  _motion = motion;
  return motion;
}

void ScratchHand::Show(int rows, int loopCount) {
  Move(3 * rows, 0.25s, 0.5s).Wait(1s).Loops(loopCount);
  mask->onRubbed.Add(*this, &ScratchHand::Stop);
}

void ScratchHand::Scratch(int rows) {
  const Sequence motion = Move(7 * rows, 0.1s, 0.3s);
  // Read after Move, which has put the hand at its first corner, so that the first rub starts
  // there.
  _rubbedUpTo = node().ToCanvas() * Vec2{};
  motion.OnUpdate({*this, &ScratchHand::Rub});
}

void ScratchHand::Rub() {
  const Vec2 now = node().ToCanvas() * Vec2{};
  mask->Rub(std::exchange(_rubbedUpTo, now), now);
}

void ScratchHand::Stop() {
  mask->onRubbed.RemoveAll(*this);
  _motion.Kill();
  node().SetActive(false);
}

}  // namespace gems

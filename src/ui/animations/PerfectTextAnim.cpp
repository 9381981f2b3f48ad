/*
 * Plays a word as one sequence of popping up, holding and fading, and switches its node on for
 * that time. A new Play kills the running motion and starts over.
 */
#include "ui/animations/PerfectTextAnim.h"

#include "platform/canvas/Text.h"
#include "platform/tween/Sequence.h"

namespace gems {

// The first Play creates it when it was built inactive.
void PerfectTextAnim::OnCreate() {
  if (!_motion.active()) node().SetActive(false);
}

void PerfectTextAnim::Play(std::string_view message) {
  const Ref<Node> letters = text->node();
  // Kept from the first time, since each motion leaves the letters higher by moveUp.
  if (!_startPos) _startPos = letters->anchoredPosition();
  _motion.Kill();
  text->SetText(message);
  letters->SetAnchoredPosition(*_startPos);

  Sequence pop;
  pop.Append(Tween::Scale(letters, 1.15f, inDuration, Ease::OutBack).From(0));
  pop.Join(Tween::Fade(text, 1, inDuration).From(0));
  pop.Join(Tween::MoveY(letters, _startPos->y + moveUp, inDuration, Ease::OutCubic));
  pop.Append(Tween::PunchScale(letters, punchScale, 0.18s, {.vibrato = 6, .elasticity = 0.9f}));
  pop.Wait(holdDuration);
  pop.Append(Tween::Fade(text, 0, outDuration));
  pop.Join(Tween::Scale(letters, 0.9f, outDuration, Ease::InCubic));
  pop.OnComplete({*this, [this] { node().SetActive(false); }});
  _motion = pop;
  // Comes after _motion is set: OnCreate may run in here and would switch the node off again if it
  // found no active motion.
  node().SetActive(true);
}

}  // namespace gems

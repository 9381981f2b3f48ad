/*
 * Pops the multiplier of a catch up, lets it swell and settle, then fades it out and hides its
 * node.
 */
#include "games/drop/fishing/CaughtMultiplier.h"

#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"

namespace gems {

void CaughtMultiplier::Play(float multiplier) {
  // Two calls, as the move and the scale run on the node but the fade on the text.
  KillTweens(text->node());
  KillTweens(text);
  text->SetText(Format("{0:F2}x", multiplier));
  text->node().SetScale(1);
  text->color.a = 1;
  text->node().SetActive(true);
  Sequence rise;
  rise.Append(Tween::MoveY(text->node(), -moveY, duration, Ease::OutCubic).From(-moveY - 8));
  rise.Insert(0s, Tween::Scale(text->node(), scale, duration * 0.35f, Ease::OutBack));
  rise.Insert(duration * 0.35f, Tween::Scale(text->node(), 1, duration * 0.25f, Ease::OutSine));
  rise.Wait(0.4s);
  rise.Append(Tween::Fade(text, 0, 0.25s));
  rise.OnComplete({*this, [this] { text->node().SetActive(false); }});
}

}  // namespace gems

/*
 * Runs the counter of a round. Evaluate clears the text and stores the target before the tween
 * starts, as Show divides by it; each step then passes through Show, which writes, tints and
 * reports the value.
 */
#include "games/drop/limbo/LimboMultiplierController.h"

#include <cmath>

#include "platform/data/Format.h"
#include "platform/tween/Tween.h"

namespace gems {

void LimboMultiplierController::PrepareRound() {
  KillTweens(*this);
  multiplierText->SetText("");
  SetTone(*multiplierText, Tone::Ink);
}

void LimboMultiplierController::Evaluate(float result, Seconds duration, Ease curve, float target) {
  PrepareRound();
  _target = target;
  multiplierText->style.evenDigits = true;
  Tween::Value(*this, 0, result, duration, std::move(curve), [this, result](float value) {
    // Two decimals, like the text: for a result of 1.239 the last step rounds to 1.24, and the cap
    // makes it 1.239 again.
    const float shown = std::nearbyint(value * 100) / 100;
    Show(std::min(shown, result));  // a curve may swing beyond its end
  }).OnComplete({*this, [this] {
                   multiplierText->style.evenDigits = false;  // a 1 would stand alone
                 }});
}

void LimboMultiplierController::Show(float multiplier) {
  multiplierText->SetText(Format("x{0:0.##}", multiplier));
  const Color ink = MoodOf(node()).ink;
  multiplierText->paint.color =
      Corners::TopToBottom(ink, Mix(ink, Color::Hex(0xFFC25A), Clamp01(multiplier / _target)));
  onMultiplierUpdated(multiplier);
}

void LimboMultiplierController::ShowResultColor(bool isWin) {
  SetTone(*multiplierText, isWin ? winTone : loseTone);
}

}  // namespace gems

/*
 * Keeps what lies under a cell apart from what it shows. A preview changes only the look, Reveal
 * marks the cell as opened and plays the change, and Reset puts both back.
 */
#include "games/board/cells/Cell.h"

#include "foundation/util/EnumerableUtils.h"
#include "platform/sound/HeardAt.h"
#include "platform/tween/Tween.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {

void Cell::SetResult(Result result) {
  _result = result;
  resultState.Set(result);
}

void Cell::PreviewAs(Result result) {
  resultState.Set(result);
  SetStateImmediately(State::Preview);
}

Task<> Cell::Reveal(bool isRevealedByUser) {
  // Both marks are set before the animation is awaited, so IsRevealed already holds while it
  // plays.
  _isRevealed = true;
  _isRevealedByUser = isRevealedByUser;
  co_await SetState(State::Revealed);
}

Task<> Cell::SetState(State state) {
  co_await cellAnimator->PlayAnimation(*this, state);
  cellState.Set(state);
}

void Cell::Reset() {
  SetResult(Result::None);
  _isRevealed = _isRevealedByUser = false;
  SetStateImmediately(State::Hidden);
  cellAnimator->ResetAnimator();
}

void Cell::ResetWithSound() {
  Reset();
  if (resetSounds.empty()) return;
  FeedbackManager::Provider().Feed(EnumerableUtils::PickRandom(resetSounds), {.volume = HeardAt(0.2f)});
}

void Cell::Vibrate() {
  // A shake still under way is completed first, so that the next one does not start from a
  // displaced body.
  CompleteTweens(body);
  Tween::ShakePosition(body, 0.25s, {.strength = 10, .vibrato = 18});
}

}  // namespace gems

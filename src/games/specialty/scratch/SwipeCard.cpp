/*
 * Brings a card in, lets a finger drag it and slides it out. _isDragged marks a card in a finger's
 * hold; _isLeaving lasts from DiscardAsync to the next Bring and shuts out further drags and
 * discards. The slide ends with the node inactive, and Bring doesn't wake it: the owner does.
 */
#include "games/specialty/scratch/SwipeCard.h"

#include <cmath>

#include "platform/tween/Tween.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {

float SwipeCard::CanvasWidth() const {
  const Node* canvas = targetRect.get();
  for (int i = 0; i < wayToParent; ++i) canvas = canvas->parent();
  return canvas->Width();
}

// --- Coming and going

Task<> SwipeCard::Bring() {
  KillTweens(targetRect);
  _isLeaving = _isDragged = false;
  targetRect->SetAnchoredPosition({});
  targetRect->SetRotation(0);
  // A finger that still rubs where the last one was doesn't mean this one.
  canvasGroup->blocksTouches = false;
  co_await Tween::Scale(targetRect, 1, 0.3s, Ease::OutBack).From(0.75f).Await(DestroyToken());
  // A discard during the pop has turned touches off, and they must stay off.
  if (!_isLeaving) canvasGroup->blocksTouches = true;
}

Task<> SwipeCard::DiscardAsync(bool toRight) {
  if (_isLeaving) co_return;
  // Set before onLeaving is called, so a listener that discards the card again changes nothing.
  _isLeaving = true;
  _isDragged = false;
  canvasGroup->blocksTouches = false;
  KillTweens(targetRect);
  onLeaving();
  FeedbackManager::Provider().Feed(Feedback::Shuffle);
  const float away = (toRight ? 1.2f : -1.2f) * CanvasWidth();
  co_await Tween::MoveX(targetRect, away, dismissDuration, Ease::InQuad).Await(DestroyToken());
  targetRect->SetActive(false);
}

// --- By hand

DragWish SwipeCard::WishFor(const Touch& touch) const {
  return enableInput && !_isLeaving && touch.pressed == grip ? DragWish::Yes : DragWish::No;
}

void SwipeCard::OnDragBegin(const Touch&) {
  if (!enableInput || _isLeaving) return;
  _isDragged = true;
  canvasGroup->blocksTouches = false;
}

void SwipeCard::OnDrag(const Touch& touch) {
  if (!_isDragged) return;
  const Vec2 at = targetRect->anchoredPosition() + touch.delta;
  targetRect->SetAnchoredPosition(at);
  // It tilts against the drag: 500 to the right on a canvas 1000 wide gives -3 degrees.
  targetRect->SetRotation(-at.x / CanvasWidth() * rotationMultiplier);
}

void SwipeCard::OnDragEnd(const Touch&) {
  if (!_isDragged) return;
  const float offset = targetRect->anchoredPosition().x / CanvasWidth();
  // On a canvas 1000 wide, a card let go at -360 leaves to the left, and one at 340 goes back.
  std::abs(offset) >= swipeThreshold ? Discard(offset > 0) : Return();
}

void SwipeCard::Return() {
  // Without a drag nothing happens, so StartRound may call this for a card at rest.
  if (!std::exchange(_isDragged, false)) return;
  canvasGroup->blocksTouches = true;
  Tween::Move(targetRect, {}, 0.2s, Ease::OutQuad);
  Tween::Rotate(targetRect, 0, 0.2s);
}

}  // namespace gems

/*
 * Turns an amount into a scale and a shift of the node, and remembers that pose, so that OnEnable
 * can tell a move from outside and take the new place as its base.
 */
#include "ui/widgets/BalloonInflateImage.h"

namespace gems {
namespace {

float Smooth(float t) { return t * t * (3 - 2 * t); }

bool AreNear(Vec2 a, Vec2 b) { return std::abs(a.x - b.x) < 0.001f && std::abs(a.y - b.y) < 0.001f; }

}  // namespace

void BalloonInflateImage::OnEnable() {
  if (!IsWhereItWasPut()) Settle();
  SetInflation(_inflateAmount);
}

void BalloonInflateImage::Settle() {
  _collapsedPosition = targetRect->anchoredPosition() - Vec2{0, LiftFor(targetRect->scale().y)};
}

void BalloonInflateImage::SetInflation(float amount) {
  if (!_applied) Settle();
  _inflateAmount = Clamp01(amount);
  // The width follows the squared amount and so lags behind: at 0.5 it has come 0.16 of its way,
  // the height 0.5.
  const Vec2 scale{Lerp(minScale.x, maxScale.x, Smooth(_inflateAmount * _inflateAmount)),
                   Lerp(minScale.y, maxScale.y, Smooth(_inflateAmount))};
  _applied = {scale, _collapsedPosition + Vec2{0, LiftFor(scale.y)}};
  targetRect->SetScale(_applied->scale);
  targetRect->SetAnchoredPosition(_applied->anchoredPosition);
}

bool BalloonInflateImage::IsWhereItWasPut() const {
  return _applied && AreNear(_applied->scale, targetRect->scale()) &&
         AreNear(_applied->anchoredPosition, targetRect->anchoredPosition());
}

float BalloonInflateImage::LiftFor(float scaleY) const {
  // Scaling goes out from the pivot: with a height of 100 and a pivot of 0.5, growing from 0.9 to
  // 1.16 needs a lift of 13.
  return targetRect->Height() * targetRect->pivot().y * (scaleY - minScale.y);
}

}  // namespace gems

/*
 * Turns window pixels into canvas units by a single scale, from which the canvas size, the safe
 * area and the size of the scene's root follow. Listeners hear of it last, when all values fit
 * together; SafeArea is one and insets its node accordingly.
 */
#include "platform/canvas/Screen.h"

#include <cmath>

namespace gems {

void Screen::Resize(int width, int height, SafeInsets covered) {
  // At least one pixel, as a scale of 0 would be divided by.
  const Vec2 pixels{static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
  if (pixels == _pixels && covered == _covered) return;
  _pixels = pixels;
  _covered = covered;
  Fit();
}

void Screen::SetMatch(float match) {
  if (match == _match) return;
  _match = match;
  Fit();
}

void Screen::Fit() {
  // Mixed as factors: halfway between half and double the size is the same size.
  const Vec2 scale = _pixels / kReference;
  // For 1080 x 2400 pixels, match 0 gives scale 1 and a canvas of 1080 x 2400; match 1 gives 1.25
  // and 864 x 1920.
  _pixelsPerUnit = std::pow(scale.x, 1 - _match) * std::pow(scale.y, _match);
  _size = _pixels / _pixelsPerUnit;
  const auto units = [&](int pixels) { return static_cast<float>(pixels) / _pixelsPerUnit; };
  _safeArea = Rect::FromCenter({}, _size).Inset(units(_covered.left), units(_covered.bottom),
                                                units(_covered.right), units(_covered.top));
  Scene::Get().root().SetSize(_size);
  onChanged();
}

void SafeArea::OnCreate() {
  Screen::Get().onChanged.Add(*this, &SafeArea::Fit);
  // The delegate only tells of later changes.
  Fit();
}

void SafeArea::Fit() {
  const Vec2 half = Screen::Get().size() * 0.5f;
  const Rect safe = Screen::Get().safeArea();
  node().SetPlace(Stretch{.left = safe.min.x + half.x,
                          .bottom = safe.min.y + half.y,
                          .right = half.x - safe.max.x,
                          .top = half.y - safe.max.y});
}

}  // namespace gems

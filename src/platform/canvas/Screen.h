#pragma once

#include "platform/base/Current.h"
#include "platform/base/Math.h"
#include "platform/objects/Component.h"
#include "platform/objects/Delegate.h"

namespace gems {

// Pixels at the four sides that a notch, a rounded corner or the system's own bars may cover.
struct SafeInsets {
  int left = 0, bottom = 0, right = 0, top = 0;
  bool operator==(const SafeInsets&) const = default;
};

// Fits the canvas to the window, whatever its size: screens are designed for 1080 x 1920 units, and one
// direction grows.
//
// Pixels count from the upper left corner down, canvas units and world units from the centre up.
class Screen : public Current<Screen> {
 public:
  static constexpr Vec2 kReference{1080, 1920};

  Screen() { Fit(); }

  // Once a frame, with what the surface says now.
  void Resize(int width, int height, SafeInsets covered = {});
  // 0 keeps the reference's width, 1 its height; anything between mixes both.
  void SetMatch(float match);

  Vec2 pixels() const { return _pixels; }
  // In canvas units; the scene's root is as big.
  Vec2 size() const { return _size; }
  float pixelsPerUnit() const { return _pixelsPerUnit; }
  // What no notch and no system bar covers, in canvas units around the centre.
  Rect safeArea() const { return _safeArea; }

  // Raised when any of the above has changed.
  Delegate<> onChanged;

  Vec2 CanvasFromPixel(Vec2 pixel) const {
    return Vec2{pixel.x - _pixels.x / 2, _pixels.y / 2 - pixel.y} / _pixelsPerUnit;
  }
  Vec2 PixelFromCanvas(Vec2 point) const {
    return Vec2{_pixels.x / 2, _pixels.y / 2} + Vec2{point.x, -point.y} * _pixelsPerUnit;
  }

 private:
  void Fit();

  Vec2 _pixels{kReference}, _size{kReference};
  SafeInsets _covered;
  float _match = 0, _pixelsPerUnit = 1;
  Rect _safeArea{kReference * -0.5f, kReference * 0.5f};
};

// Keeps its node clear of notches and system bars. For children of a parent that fills the screen.
class SafeArea : public Component {
 public:
  void OnCreate() override;

 private:
  void Fit();
};

}  // namespace gems

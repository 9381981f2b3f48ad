#pragma once

#include "platform/base/Color.h"
#include "platform/objects/Component.h"

namespace gems {

class Painter;

// What a node shows in its rectangle: a picture, a text, a mesh.
class Graphic : public Component {
 public:
  // Multiplied with what is drawn; the groups above add their opacity.
  Color color;
  // Adds light instead of covering what is behind.
  bool additive = false;
  // Whether it can be touched, and so keeps touches from what lies behind it.
  bool touchable = true;

  // Called while visible. The painter's transform, tint, clip and blending are set; `rect` is in the node's
  // own units, around its pivot.
  virtual void Draw(Painter& painter, const Rect& rect) = 0;
  // For shapes that don't fill their rectangle. `at` is in the node's own units and inside the rectangle.
  virtual bool IsHit(Vec2 /*at*/) const { return true; }
  // What a layout gives it when it has no other wish; zero is none.
  virtual Vec2 PreferredSize() const { return {}; }
  // How far it draws beyond its rectangle, such as a shadow. What is off the screen is not drawn.
  virtual float Reach() const { return 0; }
  static constexpr float kAnywhere = 1e9f;
};

// Something to touch that can't be seen, such as the area around a small button.
class TouchArea : public Graphic {
 public:
  void Draw(Painter& /*painter*/, const Rect& /*rect*/) override {}
};

// Fades, blocks or passes touches for everything below its node.
class CanvasGroup : public Component {
 public:
  float alpha = 1;
  bool interactable = true;   // buttons and other controls below react
  bool blocksTouches = true;  // off: touches go through to what is behind
  bool ignoreParentGroups = false;
};

}  // namespace gems

/*
 * Lays text out and draws it. Layout and Draw share one cached layout, while measuring has its
 * own, so that asking for the preferred size does not disturb what is drawn.
 */
#include "platform/canvas/Text.h"

namespace gems {

const TextLayout& Text::Layout() const {
  _layout.Set(_text, style, node().Size());
  return _layout;
}

Vec2 Text::PreferredSize() const {
  TextStyle whole = style;
  whole.minSize = 0;
  whole.cut = false;
  const float width = style.wrap ? node().Width() : 0;
  _unlimited.Set(_text, whole, {width, 0});
  return {style.wrap ? width : _unlimited.size().x, _unlimited.size().y};
}

void Text::Draw(Painter& painter, const Rect& rect) {
  _layout.Set(_text, style, rect.size());
  painter.Text(_layout, {rect.min.x, rect.max.y}, paint);
}

float Text::Reach() const {
  // The whole overflow counts, whichever side it is on.
  const Vec2 beyond = Layout().size() - node().Size();
  return std::max({beyond.x, beyond.y, 0.0f}) + paint.outline + paint.shadow.Length() +
         paint.softShadow.Length() + 2 * paint.softShadowBlur;
}

}  // namespace gems

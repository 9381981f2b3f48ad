#pragma once

#include <string>
#include <string_view>

#include "platform/canvas/Graphic.h"
#include "platform/draw/Painter.h"
#include "platform/draw/TextLayout.h"

namespace gems {

// Text in its node's rectangle. Style and paint may be changed at any time; what changes only colours costs
// no new layout.
class Text : public Graphic {
 public:
  explicit Text(std::string text = {}, TextStyle style = {}, TextPaint paint = {})
      : style(style), paint(paint), _text(std::move(text)) {}

  TextStyle style;  // `tags` off shows the text as it is
  TextPaint paint;  // `firstCharacters` shows only so many

  const std::string& text() const { return _text; }
  // The same text again costs a comparison.
  void SetText(std::string_view text) {
    if (_text != text) _text = text;
  }

  // The letters as they will be drawn, for their number, rectangles or the size after shrinking.
  const TextLayout& Layout() const;
  // The size at which nothing shrinks or is cut. Text that wraps keeps its width and tells its height.
  Vec2 PreferredSize() const override;

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override;

 private:
  std::string _text;
  mutable TextLayout _layout, _unlimited;
};

}  // namespace gems

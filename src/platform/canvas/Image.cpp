/*
 * Draws a sprite in one of four ways and finds out whether a touch meets it. Drawing and hit test
 * share the same fitted area.
 */
#include "platform/canvas/Image.h"

namespace gems {

void Image::Draw(Painter& painter, const Rect& rect) {
  const Sprite& shown = Shown();
  // The first way that applies wins: tiles, then borders, then a partial fill, then the plain
  // picture with its flips.
  if (tile.x > 0 && tile.y > 0) return painter.Tiled(shown, rect, tile, offset, corners);
  if (borders != Borders{}) return painter.Sliced(shown, rect, borders, borderScale, corners);
  const Rect area = Fitted(rect);
  if (fill.amount < 1) return painter.Filled(shown, area, fill, corners);
  painter.Mirrored(shown, area, flipX, flipY, corners);
}

Rect Image::Fitted(const Rect& rect) const {
  const Vec2 picture = Shown().size();
  if (!preserveAspect || picture.x <= 0 || picture.y <= 0 || rect.width() <= 0 || rect.height() <= 0)
    return rect;
  const Vec2 room = rect.size() / picture;
  // The tighter axis keeps its length. A square picture in 200 by 100 has room 2 and 1, so x
  // shrinks by 0.5 and y by 1, which leaves 100 by 100.
  const Vec2 shrink = Vec2{std::min(room.x, room.y), std::min(room.x, room.y)} / room;
  return {rect.min * shrink, rect.max * shrink};  // the pivot is at the origin
}

bool Image::IsHit(Vec2 at) const {
  if (hitAlpha <= 0) return true;
  const Rect area = Fitted(node().LocalRect());
  if (!area.Contains(at)) return false;
  Vec2 inPicture = (at - area.min) / area.size();
  if (flipX) inPicture.x = 1 - inPicture.x;
  if (flipY) inPicture.y = 1 - inPicture.y;
  return Shown().AlphaAt(inPicture) >= hitAlpha;
}

Vec2 Image::PreferredSize() const { return borders == Borders{} ? Shown().size() : Vec2{}; }

}  // namespace gems

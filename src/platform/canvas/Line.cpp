/*
 * Draws its points as one line; the node's rectangle plays no part.
 */
#include "platform/canvas/Line.h"

#include "platform/draw/Painter.h"

namespace gems {

void Line::Draw(Painter& painter, const Rect& /*rect*/) { painter.Line(points, width, from, to, closed); }

}  // namespace gems

/*
 * Draws its triangles as they are; the node's rectangle plays no part.
 */
#include "platform/canvas/MeshGraphic.h"

namespace gems {

void MeshGraphic::Draw(Painter& painter, const Rect& /*rect*/) { painter.Mesh(sprite, points, indices); }

}  // namespace gems

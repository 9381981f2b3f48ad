/*
 * Finds what lies under a point by collecting the drawing order afresh and going through it from
 * the front. Whether controls react is a separate question, answered by climbing from a node
 * through its ancestors.
 */
#include "platform/canvas/HitTest.h"

#include "platform/canvas/DrawOrder.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/Roles.h"

namespace gems {
namespace {

bool IsHit(const DrawOrder& order, const DrawOrder::Entry& entry, Vec2 canvasPoint) {
  if (!entry.touchable || !entry.graphic->touchable) return false;
  const auto& window = order.WindowOf(entry);
  if (window && !window->Contains(canvasPoint)) return false;
  // Without an area there is no inverse to bring the point into the node's units.
  if (entry.toCanvas.Determinant() == 0) return false;  // seen from its edge, or scaled away
  const Vec2 at = entry.toCanvas.Inverse() * canvasPoint;
  return entry.rect.Contains(at) && entry.graphic->IsHit(at);
}

}  // namespace

std::vector<Node*> HitTestAll(Vec2 canvasPoint) {
  DrawOrder order;
  order.Collect(Scene::Get().root());
  std::vector<Node*> hits;
  order.FromTheFront([&](const DrawOrder::Entry& entry) {
    Node* node = &entry.graphic->node();
    // Graphics of one node follow each other in the order, so a look at the last hit is enough to
    // list the node once.
    if (IsHit(order, entry, canvasPoint) && (hits.empty() || hits.back() != node)) hits.push_back(node);
  });
  return hits;
}

Node* HitTest(Vec2 canvasPoint) {
  const auto hits = HitTestAll(canvasPoint);
  return hits.empty() ? nullptr : hits.front();
}

bool IsInteractable(const Node& node) {
  for (const Node* up = &node; up; up = up->parent()) {
    const auto* group = FindRole<CanvasGroup>(*up, Role::Group);
    if (!group) continue;
    if (!group->interactable) return false;
    // Groups further up no longer matter, even if they are not interactable.
    if (group->ignoreParentGroups) return true;
  }
  return true;
}

}  // namespace gems

/*
 * Turns points between the canvas and a parent's own space to place nodes. PlaceAtReference takes
 * the reference's centre to PlaceAtScreenPoint, which maps it back through the parent and lets
 * ToAnchoredPosition allow for anchors, pivot and scale.
 */
#include "foundation/layout/UIPlacementUtils.h"

namespace gems::UIPlacementUtils {

Vec2 GetScreenCenter(const Ref<Node>& target) {
  return target ? target->ToCanvas() * target->LocalRect().center() : Vec2{};
}

void PlaceAtScreenPoint(const Ref<Node>& target, Vec2 screenPoint, Vec2 offset) {
  if (!target || !target->parent()) return;
  const Node& parent = *target->parent();
  const Affine toCanvas = parent.ToCanvas();
  if (toCanvas.Determinant() == 0) return;  // seen from its edge
  // The offset is added after the conversion, so it counts in the parent's units.
  target->SetAnchoredPosition(ToAnchoredPosition(*target, parent, toCanvas.Inverse() * screenPoint) + offset);
}

void PlaceAtReference(const Ref<Node>& target, const Ref<Node>& reference, Vec2 offset) {
  if (reference) PlaceAtScreenPoint(target, GetScreenCenter(reference), offset);
}

Vec2 ToAnchoredPosition(const Node& target, const Node& parent, Vec2 localPoint) {
  const Vec2 anchor = target.anchorMin() + (target.anchorMax() - target.anchorMin()) * target.pivot();
  // From the pivot to the middle: size 100 by 40, pivot {0, 0} and scale 2 give {100, 40}.
  const Vec2 toCenter = target.scale() * (target.Size() * (Vec2{0.5f, 0.5f} - target.pivot()));
  return localPoint - (parent.LocalRect().min + parent.Size() * anchor) - toCenter;
}

void ApplyAnchor(Node& target, Vec2 anchor, Vec2 offset) {
  target.SetAnchors(anchor, anchor);
  target.SetPivot(anchor);
  // Anchor {1, 0} with offset {10, 10} gives {-10, 10}.
  target.SetAnchoredPosition(
      {anchor.x > 0.5f ? -offset.x : offset.x, anchor.y > 0.5f ? -offset.y : offset.y});
}

void StretchToParent(Node& target) {
  target.SetPivot({0.5f, 0.5f});
  target.SetPlace(Stretch{});
}

}  // namespace gems::UIPlacementUtils

#pragma once

#include "platform/objects/Node.h"

// Puts things where something else is seen. Points of the screen are canvas units around its centre, like
// those of touches.
namespace gems::UIPlacementUtils {

// Of its middle.
Vec2 GetScreenCenter(const Ref<Node>& target);

// These put the target's middle there; without a target nothing happens.
void PlaceAtScreenPoint(const Ref<Node>& target, Vec2 screenPoint, Vec2 offset = {});
void PlaceAtReference(const Ref<Node>& target, const Ref<Node>& reference, Vec2 offset = {});
// The anchored position for a point of the parent's own space.
Vec2 ToAnchoredPosition(const Node& target, const Node& parent, Vec2 localPoint);

// Onto an edge, a corner or the middle of its parent. Positive offsets lead inwards from there.
void ApplyAnchor(Node& target, Vec2 anchor, Vec2 offset = {});
void StretchToParent(Node& target);

}  // namespace gems::UIPlacementUtils

/*
 * Flattens the node tree into lists of graphics, one for each pair of layer and order. A recursive
 * walk carries transform, opacity, window and touch permission down by value, so what one branch
 * changes doesn't reach its siblings. Sorting the lists at the end gives the order from the back
 * to the front.
 */
#include "platform/canvas/DrawOrder.h"

#include <algorithm>
#include <tuple>

#include "platform/base/Areas.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/RectMask.h"
#include "platform/canvas/Roles.h"

namespace gems {
void DrawOrder::Collect(Node& root) {
  for (Level& level : _levels) level.entries.clear();
  // Window 0 is the one without limits, which nodes outside of masks refer to.
  _windows.assign(1, std::nullopt);
  Walk(root, {.level = LevelOf(0, 0)});
  // Sorting moves the levels, so indices from LevelOf hold only during the walk.
  std::ranges::sort(_levels, {}, [](const Level& level) { return std::tuple(level.layer, level.order); });
}

size_t DrawOrder::LevelOf(int layer, int order) {
  const auto found = std::ranges::find_if(
      _levels, [&](const Level& level) { return level.layer == layer && level.order == order; });
  if (found != _levels.end()) return static_cast<size_t>(found - _levels.begin());
  _levels.push_back({layer, order, {}});
  return _levels.size() - 1;
}

void DrawOrder::Walk(const Node& node, Inherited here) {
  here.toCanvas = here.toCanvas * node.ToParent();
  const int ownWindow = here.window;  // a mask leaves its own node alone
  bool shows = false;
  for (Component* component : node.components()) {
    const Role role = RoleOf(*component);
    if (role == Role::None) continue;
    if (!component->enabled()) {
      // Returning here drops the node's own graphics too, as they are added only after this loop,
      // and its children with them.
      if (role == Role::Canvas) return;
      continue;
    }
    switch (role) {
      case Role::Graphic: shows = true; break;
      case Role::Group: {
        const auto& group = static_cast<const CanvasGroup&>(*component);
        // Starts afresh before the own values count: under a group of 0.5, an alpha of 0.8 gives
        // 0.4, but 0.8 with this set.
        if (group.ignoreParentGroups) here.alpha = 1, here.groupsAllowTouch = true;
        here.alpha *= group.alpha;
        here.groupsAllowTouch = here.groupsAllowTouch && group.blocksTouches;
        break;
      }
      case Role::Mask: {
        const Stretch& inset = static_cast<const RectMask&>(*component).insets;
        const Rect rect = node.LocalRect().Inset(inset.left, inset.bottom, inset.right, inset.top);
        const Rect window = BoundsOf(here.toCanvas, rect);
        const auto& outer = _windows[here.window];
        _windows.push_back(outer ? Common(*outer, window) : window);
        here.window = static_cast<int>(_windows.size()) - 1;
        break;
      }
      case Role::Canvas: {
        const auto& canvas = static_cast<const Canvas&>(*component);
        if (canvas.ownOrder) here.level = LevelOf(canvas.layerIndex(), canvas.order);
        // The nearest canvas decides alone, whereas one group that lets touches through does so
        // for all groups below it that don't ignore their parents.
        here.canvasAllowsTouch = canvas.touchable;
        break;
      }
      default: break;
    }
  }
  // Graphics wait for a second pass, so that a group or canvas counts even when it comes after
  // them among the components.
  if (shows) {
    const Rect rect = node.LocalRect();
    for (Component* component : node.components()) {
      if (RoleOf(*component) != Role::Graphic || !component->enabled()) continue;
      _levels[here.level].entries.push_back({static_cast<Graphic*>(component), here.toCanvas, rect,
                                             here.alpha, ownWindow,
                                             here.groupsAllowTouch && here.canvasAllowsTouch});
    }
  }
  for (const Node* child : node.children()) {
    if (child->active()) Walk(*child, here);
  }
}

}  // namespace gems

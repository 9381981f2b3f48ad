#pragma once

#include <optional>
#include <vector>

#include "platform/base/Math.h"

namespace gems {

class Graphic;
class Node;

// The upright rectangle around a transformed one.
inline Rect BoundsOf(const Affine& transform, const Rect& rect) {
  const Vec2 center = transform * rect.center(), half = rect.size() * 0.5f;
  const Vec2 reach{std::abs(transform.a) * half.x + std::abs(transform.c) * half.y,
                   std::abs(transform.b) * half.x + std::abs(transform.d) * half.y};
  return {center - reach, center + reach};
}

// The graphics of the scene from the back to the front, with what their ancestors decide about them. Drawing
// and touching both go by it.
class DrawOrder {
 public:
  struct Entry {
    Graphic* graphic;
    Affine toCanvas;
    Rect rect;       // in the node's own units
    float alpha;     // of the groups
    int window;      // of the masks; see WindowOf
    bool touchable;  // as far as groups and canvases decide it
  };

  // Looks at everything that is active now.
  void Collect(Node& root);

  // The part of the canvas inside which an entry shows; none is all of it.
  const std::optional<Rect>& WindowOf(const Entry& entry) const { return _windows[entry.window]; }

  template <typename Visit>
  void FromTheBack(const Visit& visit) const {
    for (const Level& level : _levels) {
      for (const Entry& entry : level.entries) visit(entry);
    }
  }
  template <typename Visit>
  void FromTheFront(const Visit& visit) const {
    for (auto level = _levels.rbegin(); level != _levels.rend(); ++level) {
      for (auto entry = level->entries.rbegin(); entry != level->entries.rend(); ++entry) visit(*entry);
    }
  }

 private:
  // What all canvases of one layer and order show.
  struct Level {
    int layer, order;
    std::vector<Entry> entries;
  };
  // What a node hands down to its children.
  struct Inherited {
    Affine toCanvas;
    float alpha = 1;
    int window = 0;
    size_t level = 0;
    bool groupsAllowTouch = true, canvasAllowsTouch = true;
  };

  void Walk(const Node& node, Inherited here);
  size_t LevelOf(int layer, int order);

  std::vector<Level> _levels;
  std::vector<std::optional<Rect>> _windows;
};

}  // namespace gems

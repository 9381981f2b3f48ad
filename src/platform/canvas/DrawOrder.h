#pragma once

#include <optional>
#include <vector>

#include "platform/base/Math.h"

namespace gems {

class Graphic;
class Node;

// The graphics of the scene from the back to the front, with all that their ancestors decide about them.
// Drawing and touching both go by it.
class DrawOrder {
 public:
  struct Entry {
    Graphic* graphic;
    Affine toCanvas;
    Rect rect;    // in the node's own units
    float alpha;  // of the groups
    int window;   // of the masks; see Window
    bool touchable;
  };

  // Walks through the active tree.
  void Collect(Node& root);

  // Calls visit(entry) for each, until it returns true.
  template <typename Visit>
  void FromTheBack(const Visit& visit) const {
    for (const Level& level : _levels) {
      for (const Entry& entry : level.entries) {
        if (visit(entry)) return;
      }
    }
  }
  template <typename Visit>
  void FromTheFront(const Visit& visit) const {
    for (auto level = _levels.rbegin(); level != _levels.rend(); ++level) {
      for (auto entry = level->entries.rbegin(); entry != level->entries.rend(); ++entry) {
        if (visit(*entry)) return;
      }
    }
  }

  // The part of the canvas inside which an entry shows.
  const std::optional<Rect>& Window(const Entry& entry) const {
    return _windows[static_cast<size_t>(entry.window)];
  }

 private:
  // All canvases of one layer and order.
  struct Level {
    int layer, order;
    std::vector<Entry> entries;
  };
  struct Inherited;

  void Walk(const Node& node, const Inherited& above);

  std::vector<Level> _levels;
  std::vector<std::optional<Rect>> _windows;
};

}  // namespace gems

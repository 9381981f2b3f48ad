#pragma once

#include <optional>
#include <vector>

#include "platform/canvas/Touch.h"
#include "platform/objects/Component.h"

namespace gems {

// The way that a finger shall go: in one direction, or past some things on the screen.
struct SwipePath {
  std::optional<float> angle;  // degrees counter-clockwise from the right
  std::vector<Ref<Node>> waypoints;

  // What still counts. Lengths are canvas units.
  float minDistance = 50;
  float angleTolerance = 30;
  float waypointTolerance = 100;
  bool inOrder = false;  // a waypoint counts only after all before it
};

// Watches a finger anywhere on the screen until it has gone that way.
class SwipeDetector : public Component {
 public:
  explicit SwipeDetector(SwipePath path) : _path(std::move(path)) {}

  bool IsDone() const { return _isDone; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnDown(const Touch& touch);
  void OnMove(const Touch& touch);
  void OnUp(const Touch& touch);
  bool IsRight(const Touch& end) const;

  SwipePath _path;
  std::optional<int> _finger;
  Vec2 _last;
  float _length = 0;  // of the way so far
  std::vector<bool> _reached;
  bool _isDone = false;
};

}  // namespace gems

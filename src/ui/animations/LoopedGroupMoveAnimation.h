#pragma once

#include <vector>

#include "platform/base/Random.h"
#include "platform/base/Time.h"
#include "platform/objects/Node.h"
#include "platform/tasks/Task.h"

namespace gems {

// Things that drift past without end, such as clouds. Each keeps to its own band across the way, so that they
// don't cover each other.
class LoopedGroupMoveAnimation : public Component {
 public:
  enum class MoveAxis { Horizontal, Vertical };
  struct Range {
    float min = 0, max = 0;
    float Any() const { return Random::Default().Between(min, max); }
  };

  std::vector<Ref<Node>> items;
  Ref<Node> startReference, endReference;
  MoveAxis moveAxis = MoveAxis::Horizontal;
  Range horizontalRange{-300, 300}, verticalRange{0, 150};  // all bands together; the one across counts
  Range moveDurationRange{10, 16}, delayRange{0.3f, 1.2f};  // seconds
  Seconds staggerPerIndex = 0.75s;
  float endPerpendicularJitter = 20;
  bool playWhenEnabled = true;

  void Play();
  void Stop() { _playing.Cancel(); }
  void ResetToStart();

  void OnEnable() override;
  void OnDisable() override { Stop(); }

 private:
  Task<> Drift(int index, CancellationToken token);
  // Where it goes to from there.
  Vec2 PutAtStart(int index);

  CancellationSource _playing;
};

}  // namespace gems

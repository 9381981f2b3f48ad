#pragma once

#include "frame/features/TimeLeft.h"
#include "frame/features/TimeRing.h"
#include "games/drop/plinko/ChipSpawner.h"
#include "games/drop/plinko/Peg.h"
#include "platform/canvas/Text.h"

namespace gems {

enum class PlinkoLook;

// Lies over some pegs for a while. Each chip that falls in sends more chips on their way, which then fall by
// themselves; it never counts those that it has released, and no chip twice.
class MultiplyGate : public PhysicalChipSpawner {
 public:
  Ref<Node> container;  // all that is seen of it
  Ref<BoxCollider> opening;
  Ref<Text> multiplierText;
  Ref<TimeRing> fillImage;
  Ref<Graphic> shineImage;

  // Called once, when its time is over and the last of its chips has landed.
  Delegate<> onGateClosed;

  // Ends when it is open. The sizes are full side lengths.
  Task<> Setup(int64_t durationMs, int multiplier, std::vector<Ref<Peg>> coveredPegs, float chipRadius,
               float pegRadius, float spacing);
  const std::vector<Ref<Peg>>& CoveredPegs() const { return _coveredPegs; }

  // The point and the width are in canvas units.
  Task<> TryMultiplyAsync(Vec2 contactPoint, float chipWidth, PlinkoChip& chip);

  void OnUpdate() override;
  void OnDisable() override;

 private:
  Task<> Close();
  void Release(Vec2 at, int64_t bet);
  void AnimateCollision();

  int _multiplier = 1;
  float _chipRadius = 0;
  std::vector<Ref<Peg>> _coveredPegs;
  TimeLeft _time;
  int _chipsToRelease = 0;
  CancellationSource _use;  // from one setup until it is back in its pool
};

void BuildMultiplyGate(Node& node, PlinkoLook look);

}  // namespace gems

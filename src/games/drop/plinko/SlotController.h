#pragma once

#include <vector>

#include "foundation/pooling/ObjectPool.h"
#include "games/drop/plinko/Slot.h"

namespace gems {

// The row of slots under the pegs.
class SlotController : public TarvoBehaviour {
 public:
  static constexpr int kMostSlots = 27;

  // A range of multipliers: its slots go from one colour to the other, outwards.
  struct Band {
    Color inner, outer, text;
  };

  Ref<Slot> slot;
  // Without thresholds a row takes its colours from this gradient, from its left end to its right.
  std::vector<Color> colors;
  // With them: from the smallest multipliers to the largest.
  std::vector<Band> bands;

  void Setup(int lastRowPegCount, float spacing, float pegSize, const std::vector<SlotModel>& slotData,
             const std::vector<float>& thresholds);
  // The same slots at another risk.
  void UpdateMultipliersWith(const std::vector<SlotModel>& slotData, const std::vector<float>& thresholds);
  void UpdateColors(std::vector<float> thresholds);

  // From left to right.
  const std::vector<Ref<Slot>>& SpawnedSlots() const { return _spawnedSlots; }
  // The first one whose video can be watched now, if there is any.
  Ref<Slot> ChargedSlot() const;
  // Of equal ones the leftmost. Those that can be charged are never the lowest; there may be no other.
  Ref<Slot> Lowest() const;
  Ref<Slot> Highest() const;
  int SlotCount() const { return static_cast<int>(_spawnedSlots.size()); }
  // The row was laid out or fed anew: what was begun on the old one ends.
  Delegate<> onChanged;

 private:
  ObjectPool<Slot> _pool;
  std::vector<Ref<Slot>> _spawnedSlots;
};

}  // namespace gems

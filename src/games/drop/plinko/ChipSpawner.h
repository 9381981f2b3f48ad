#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "games/drop/plinko/PlinkoChip.h"
#include "platform/tween/Tween.h"

namespace gems {

// Tells spawners of all kinds apart; two that are set up in one moment, too.
inline int64_t NextSpawnerId() {
  struct Last {
    int64_t id = 0;
  };
  return ++AppLocal<Last>().id;
}

// The mouth above the pegs, or a gate among them: hands out chips of one kind and knows when the last is gone.
template <typename Chip>
class ChipSpawner : public TarvoBehaviour {
 public:
  static constexpr int kFirstChips = 30, kMostChips = 200;

  Ref<Chip> chip;
  Delegate<> onGameComplete;

  // As wide as the gap over the top row. All its chips leave the board.
  void Setup(int startPegCount, float pegSize, float spacing) {
    Clear();
    _id = NextSpawnerId();
    const float width = spacing * static_cast<float>(startPegCount - 1) - pegSize;
    Tween::Size(node(), {width, node().Height()}, kWidening, Ease::OutSine);
  }
  static constexpr Seconds kWidening = 0.33s;

  // They are gone without having landed, and nobody is told.
  void Clear() {
    if (!_pool) _pool = ObjectPool<Chip>(chip, node(), kFirstChips, kMostChips);
    _pool.ResetPool();
    _isRunning = false;
  }

  // Active, and to be set up in the same call. With all out, the one that fell longest starts again.
  Chip& GetChip() {
    Chip& taken = *_pool.GetObject();
    taken.passedGateIds = {_id};
    _isRunning = true;
    return taken;
  }

  bool IsRunning() const { return _isRunning; }
  int64_t id() const { return _id; }
  std::vector<Chip*> ActiveChips() const { return _pool.GetActiveObjects(); }

  void OnUpdate() override {
    if (!_isRunning || _pool.AnyActive()) return;
    _isRunning = false;
    onGameComplete();
  }

 private:
  ObjectPool<Chip> _pool;
  int64_t _id = 0;
  bool _isRunning = false;
};

using DeterministicChipSpawner = ChipSpawner<DeterministicPlinkoChip>;
using PhysicalChipSpawner = ChipSpawner<PhysicalPlinkoChip>;

}  // namespace gems

#pragma once

#include <memory>

#include "foundation/draws/CachedRandomDistribution.h"
#include "games/drop/plinko/BoardBoost.h"
#include "games/drop/plinko/MultiplyGate.h"
#include "games/drop/plinko/PlinkoBoard.h"
#include "games/drop/plinko/PlinkoMainMenu.h"

namespace gems {

struct MachineConfigChangedEvent;
struct MultiplyGateEarnedEvent;
struct RemoteConfigSyncedEvent;

// Lays a gate over free pegs of the board. Several can be open at once, side by side or one below the other.
class MultiplyGateController : public BoardBoost {
 public:
  Ref<MultiplyGate> gate;
  Ref<Node> container;
  // What keeps chips that fall by themselves between the outermost pegs, down to the slots.
  Ref<Node> walls;

  bool IsRunning() const override { return _pool.AnyActive(); }

  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnEarned(const MultiplyGateEarnedEvent&) { CreateGate().Forget(); }
  void OnMachineConfigChanged(const MachineConfigChangedEvent&) { _distribution = nullptr; }
  void OnRemoteConfigSynced(const RemoteConfigSyncedEvent&) { _distribution = nullptr; }
  void OnBoardCleared() { _pool.ResetPool(); }
  void BuildWalls();

  Task<> CreateGate();
  void OnGateClosed();
  int DrawMultiplier();
  std::vector<Ref<Peg>> CoveredPegs() const;

  ObjectPool<MultiplyGate> _pool;
  std::unique_ptr<RandomDistribution> _distribution;
};

// With its offer and the button that leads there.
void AddMultiplyGates(PlinkoMainMenu& menu, const PlinkoBoard& board);

}  // namespace gems

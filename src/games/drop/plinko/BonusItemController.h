#pragma once

#include <memory>

#include "foundation/draws/RandomDistribution.h"
#include "foundation/pooling/ObjectPool.h"
#include "games/drop/plinko/BonusBar.h"
#include "games/drop/plinko/BonusItem.h"
#include "games/drop/plinko/PlinkoBoard.h"

namespace gems {

struct PlayerDataUpdateRequestEvent;
struct PlinkoPlayEvent;

// Hangs presents among the pegs after plays that were drawn ahead. Players get them in stages, by how often they
// have played.
class BonusItemController : public TarvoBehaviour {
 public:
  Ref<PlinkoMachine> machine;
  Ref<BonusItem> bonusItem;
  Ref<BonusBar> bonusBar;

  std::vector<BonusItem*> Items() const { return _pool.GetActiveObjects(); }

  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnBoardCleared();
  void OnBoardGenerated();
  void OnPlay(const PlinkoPlayEvent&);
  void OnPlayerDataUpdate(const PlayerDataUpdateRequestEvent& update);
  void MoveToStageOfPlayCount();
  void DrawSpawnTargets();
  void Spawn(int64_t lifeSpanMs);

  ObjectPool<BonusItem> _pool;
  std::vector<int64_t> _carriedLifeSpans;  // of the items that move to the next board
  std::vector<Vec2> _points;
  std::unique_ptr<RandomDistribution> _pointDistribution;
  std::vector<int64_t> _spawnTargets;  // total plays after which an item appears
};

BonusItemController& AddBonusItems(const PlinkoBoard& board, BonusBar& bar);

}  // namespace gems

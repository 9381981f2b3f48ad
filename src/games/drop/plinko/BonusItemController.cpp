/*
 * Decides at which total play counts a bonus item appears, and hangs it at a randomly drawn point
 * of the current board. The machine's two board events rebuild the points, their distribution and
 * the targets; play events then compare the account's play count with those targets. How many
 * items a stage has given is kept in the account's BonusUsage, so a new board draws just the ones
 * still to come. Clearing has to run before generating, since it saves the remaining life spans of
 * the items that generating hangs up again.
 */
#include "games/drop/plinko/BonusItemController.h"

#include <algorithm>

#include "foundation/draws/CachedRandomDistribution.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "platform/base/Log.h"
#include "platform/data/Amounts.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {
namespace {

constexpr int kMostItems = 10;

// Weights that don't belong to this board make all its points equally likely.
std::vector<float> WeightsFor(const BonusModel& model, int boardIndex, size_t pointCount) {
  // The drawn value is used as an index into _points, so a list with more weights than there are
  // points is refused. A shorter list passes.
  if (boardIndex < std::ssize(model.PointProbabilities)) {
    const std::vector<float>& weights = model.PointProbabilities[boardIndex];
    if (!weights.empty() && weights.size() <= pointCount) return weights;
  }
  LogWarning("There are no usable weights for the bonus items of board {}.", boardIndex);
  return std::vector<float>(pointCount, 1 / static_cast<float>(pointCount));
}

}  // namespace

void BonusItemController::OnCreate() {
  _pool = ObjectPool<BonusItem>(bonusItem, node(), 1, kMostItems);
  machine->onBoardCleared.Add(*this, &BonusItemController::OnBoardCleared);
  machine->onBoardGenerated.Add(*this, &BonusItemController::OnBoardGenerated);
}

void BonusItemController::OnEnable() {
  Subscribe(&BonusItemController::OnPlay);
  Subscribe(&BonusItemController::OnPlayerDataUpdate);
}

// --- The board

void BonusItemController::OnBoardCleared() {
  // The life spans are read before the pool is reset, because Items() lists active objects. An
  // item that was already collected is not carried over.
  for (const BonusItem* item : Items()) {
    if (item->CanBeCollected()) _carriedLifeSpans.push_back(item->RemainingLifeSpan());
  }
  _pool.ResetPool();
}

void BonusItemController::OnBoardGenerated() {
  const BonusModel& model = Configs()->BonusModel;
  bonusBar->node().SetActive(model.Enabled);
  // Empties the member even if bonuses are switched off, so that old life spans can't turn up on a
  // much later board.
  const std::vector<int64_t> lifeSpans = std::exchange(_carriedLifeSpans, {});
  _spawnTargets.clear();
  if (!model.Enabled) return;

  _points = BoardGeometry{machine->RowCount()}.BonusPoints();
  _pointDistribution = DistributorCreation::CreateRandomDistribution(
      WeightsFor(model, machine->BoardIndex(), _points.size()), 1000);
  DrawSpawnTargets();
  // These items were counted in SpawnedCount when they first appeared, so they go straight to
  // Spawn and leave the usage alone.
  for (const int64_t lifeSpan : lifeSpans) Spawn(lifeSpan);
}

void BonusItemController::Spawn(int64_t lifeSpanMs) {
  const auto point = static_cast<size_t>(_pointDistribution->GetValue());
  _pool.GetObject()->Setup(_points[point], BoardGeometry{machine->RowCount()}.BonusSize().x, lifeSpanMs);
}

// --- When they appear

void BonusItemController::DrawSpawnTargets() {
  const BonusModel& model = Configs()->BonusModel;
  const BonusUsage usage = Account().BonusUsage();
  const auto lastStage = static_cast<int>(std::ssize(model.SpawnModels)) - 1;
  // The saved stage may lie beyond a shortened config: with 3 stages, a saved index of 5 is read
  // as 2.
  const BonusSpawnModel& stage = model.SpawnModels[std::clamp(usage.SpawnModelIndex, 0, lastStage)];

  _spawnTargets.clear();
  int64_t target = Account().TotalPlayCount();
  // Example: at 20 plays, with a limit of 100 and 4 items, the step is (100 - 20) / 4 = 20. Four
  // targets, each at most 20 after the one before, end at 100 at the latest. A stage without items
  // would divide by zero, hence the check.
  const int64_t step = stage.SpawnCount > 0 ? (stage.MaxChipCount - target) / stage.SpawnCount : 0;
  for (int i = std::max(0, usage.SpawnedCount); i < stage.SpawnCount; ++i) {
    target += Random::Default().Whole<int64_t>(1, step);
    _spawnTargets.push_back(target);
  }
}

void BonusItemController::OnPlay(const PlinkoPlayEvent&) {
  const BonusModel& model = Configs()->BonusModel;
  if (!model.Enabled) return;
  // A target is met by the one play that brings the total to exactly that number.
  if (std::ranges::count(_spawnTargets, Account().TotalPlayCount())) {
    BonusUsage usage = Account().BonusUsage();
    ++usage.SpawnedCount;
    SaveBonusUsage(usage);
    Spawn(ToInteger(Random::Default().Between(static_cast<float>(model.MinBonusLifeSpan),
                                              static_cast<float>(model.MaxBonusLifeSpan))));
  }
  // Comes after the spawn, so that an item is counted in the stage it was drawn for; moving on
  // sets the count back to 0.
  MoveToStageOfPlayCount();
}

void BonusItemController::MoveToStageOfPlayCount() {
  const std::vector<BonusSpawnModel>& stages = Configs()->BonusModel.SpawnModels;
  const int64_t plays = Account().TotalPlayCount();
  // Takes the first stage whose limit isn't passed, so the stages must be sorted by rising
  // MaxChipCount. With limits 50 and 200, play 50 is still in stage 0 and play 51 in stage 1;
  // after play 200 the last saved stage stays.
  const auto stage =
      std::ranges::find_if(stages, [&](const auto& each) { return each.MaxChipCount >= plays; });
  BonusUsage usage = Account().BonusUsage();
  const auto index = static_cast<int>(stage - stages.begin());
  if (stage == stages.end() || index == usage.SpawnModelIndex) return;
  usage.SpawnModelIndex = index;
  // This zero is also what lets OnPlayerDataUpdate draw targets for the new stage.
  usage.SpawnedCount = 0;
  SaveBonusUsage(usage);
}

// Nothing has appeared in this stage yet: it begins with this play.
void BonusItemController::OnPlayerDataUpdate(const PlayerDataUpdateRequestEvent& update) {
  // There is no distribution until a board was generated with bonuses enabled, and
  // OnBoardGenerated draws the targets itself.
  if (update.Key != PlayerDataKeys::BonusUsage || !_pointDistribution) return;
  if (Configs()->BonusModel.Enabled && Account().BonusUsage().SpawnedCount == 0) DrawSpawnTargets();
}

// --- The template

BonusItemController& AddBonusItems(const PlinkoBoard& board, BonusBar& bar) {
  const BuildScope scope;
  auto& items = board.amongPegs.AddChild("BonusItems", Stretch{}).Add<BonusItemController>();
  items.machine = board.machine;
  items.bonusBar = bar;
  items.bonusItem = items.node().Build("BonusItem", BuildBonusItem, Ref<BonusBar>(bar)).Get<BonusItem>();
  items.bonusItem->node().SetActive(false);
  return items;
}

}  // namespace gems

/*
 * Opens gates on the board and builds the walls beside it. An earned gate starts CreateGate, which
 * waits for the board, looks for pegs that no active gate covers, draws a multiplier and sets up a
 * gate from the pool. When a gate closes and no other is active, OnGateClosed raises the event for
 * it. Clearing the board resets the pool, and generating one builds the walls anew.
 */
#include "games/drop/plinko/MultiplyGateController.h"

#include "foundation/events/AppEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/BoostOffers.h"
#include "games/drop/plinko/PegGroupFinder.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "platform/base/Log.h"
#include "platform/data/Format.h"
#include "shell/config/GameConfigs.h"

namespace gems {

void MultiplyGateController::OnCreate() {
  constexpr int kMostGates = 10;
  _pool = ObjectPool<MultiplyGate>(gate, *container, 1, kMostGates);
  machine->onBoardCleared.Add(*this, &MultiplyGateController::OnBoardCleared);
  machine->onBoardGenerated.Add(*this, &MultiplyGateController::BuildWalls);
}

void MultiplyGateController::OnEnable() {
  Subscribe(&MultiplyGateController::OnEarned);
  Subscribe(&MultiplyGateController::OnMachineConfigChanged);
  Subscribe(&MultiplyGateController::OnRemoteConfigSynced);
}

// --- Gates

Task<> MultiplyGateController::CreateGate() {
  co_await BoardStands();
  const MultiplyGateModel& model = Configs()->MultiplyGateModel;
  // Searched after the wait, as the pegs may have changed by then. No further wait lies between
  // this and the start of Setup, so a second gate cannot search in between.
  const auto group =
      PegGroupFinder::FindRandomAvailableGroup(*machine, model, machine->BoardIndex(), CoveredPegs());
  if (!group) {
    LogWarning("No available position for MultiplyGate.");
    co_return;
  }
  const int multiplier = DrawMultiplier();
  const PlinkoBoardModel& board = machine->BoardModel();
  MultiplyGate& opened = *_pool.GetObject();
  // Added for each use, because the gate empties this delegate when it closes.
  opened.onGateClosed.Add(*this, &MultiplyGateController::OnGateClosed);
  opened
      .Setup(model.DurationMs, multiplier, group->Pegs, board.ChipRadius, board.PegRadius,
             machine->CalculateSpacing().x)
      .Forget();
  onChanged();
}

// The position of a weight is the number of chips that the gate adds, less one.
int MultiplyGateController::DrawMultiplier() {
  if (!_distribution) {
    const std::vector<float>& weights = Configs()->MultiplyGateModel.MultipliersByChance;
    std::string key = "p_mg_";
    // The weights go into the key, so that changed weights do not go on with the draws kept for
    // the old ones.
    for (const float weight : weights) key += FormatArgument(weight).Plain();
    _distribution = DistributorCreation::CreateCachedRandomDistribution(weights, 1000, key, 1);
  }
  // Position 0 gives 1 added chip, which the gate shows as 2x.
  return _distribution->GetValue() + 1;
}

std::vector<Ref<Peg>> MultiplyGateController::CoveredPegs() const {
  std::vector<Ref<Peg>> covered;
  for (const MultiplyGate* open : _pool.GetActiveObjects()) {
    covered.insert(covered.end(), open->CoveredPegs().begin(), open->CoveredPegs().end());
  }
  return covered;
}

void MultiplyGateController::OnGateClosed() {
  // While another gate is active, the closing of this one is not yet the end of the boost.
  if (IsRunning()) return;
  Raise(MultiplyGatesClosedEvent{});
  onChanged();
}

// --- Walls

// A step for each row, since the board gets wider from row to row.
void MultiplyGateController::BuildWalls() {
  constexpr float kThickness = 200;
  const BuildScope scope;
  walls->DestroyChildren();
  const Vec2 spacing = machine->CalculateSpacing();
  const float top = BoardGeometry::kSize.y / 2,
              bottom = BoardGeometry::kSlotCenterY - BoardGeometry::kSlotHeight;
  const float pegRadius = machine->BoardModel().PegRadius * kPegColliderRadius;
  const int rows = machine->RowCount();
  for (int row = 1; row <= rows; ++row) {
    // Each step takes the width of the row of pegs at its lower end. With 5 rows the indices are
    // 1, 2, 3, 4 and 4, as nothing follows the last row; a square board uses 4 throughout.
    const int widest = machine->Shape() == BoardShape::Square ? rows - 1 : std::min(row, rows - 1);
    // From the middle to the outer side of the last peg's collider: 5 pegs at a spacing of 100
    // with a radius of 10 give 210.
    const float inner = spacing.x * static_cast<float>(BoardGeometry::PegsIn(widest) - 1) / 2 + pegRadius;
    const float upper = top - spacing.y * static_cast<float>(row - 1);
    const float lower = row == rows ? bottom : upper - spacing.y;
    for (const float side : {-1.0f, 1.0f}) {
      // The centre lies half a thickness further out, so an inner side at 210 puts it at 310.
      auto& wall =
          walls
              ->AddChild("Wall", Place::Center({side * (inner + kThickness / 2), (upper + lower) / 2},
                                               {kThickness, upper - lower}))
              .Add<BoxCollider>();
      wall.size = {kThickness, upper - lower};
      wall.kind = PlinkoKind::Wall;
      wall.touches = PlinkoKind::Bit(PlinkoKind::Chip);
    }
  }
}

// --- The template

void AddMultiplyGates(PlinkoMainMenu& menu, const PlinkoBoard& board) {
  const BuildScope scope;
  Node& layer = board.amongPegs.AddChild("Gates", Stretch{});
  auto& gates = layer.Add<MultiplyGateController>();
  gates.machine = board.machine;
  gates.walls = layer.AddChild("Walls", Stretch{});
  gates.container = layer.AddChild("Open", Stretch{});
  gates.gate =
      gates.container->Build("Gate", [look = board.look](Node& gate) { BuildMultiplyGate(gate, look); })
          .Get<MultiplyGate>();
  gates.gate->node().SetActive(false);
  menu.boosts.emplace_back(gates);
  AddBoostOffer<MultiplyGateOffer>(menu);
}

}  // namespace gems

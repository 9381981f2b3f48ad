/*
 * Turns one chosen board of the model into settings for the cell machine and adds the show around
 * a round. Shuffle moves and closes the tiles, InviteToTouch sends light over those that can be
 * touched, and Triumph lets them leap once no gem remains to be won. Starting and continuing a
 * round are left to CellMachine, which the overrides call. RingOf gives both waves their timing,
 * so it has to be asked while the tiles lie in their slots.
 */
#include "games/board/mines/MineMachine.h"

#include <algorithm>
#include <cmath>

#include "games/board/mines/MineCell.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr float kSpread = 0.03f;  // so much farther from the middle do the tiles lie while they are shuffled
constexpr int kShuffles = 3;
constexpr Seconds kBreath = 0.15s;
constexpr Seconds kBetweenFlips = 0.03s;
constexpr Seconds kFlip = 0.25s;
constexpr Seconds kBetweenRings = 0.04s, kBetweenLeaps = 0.12s;

using Tiles = std::vector<Ref<Cell>>;

// places[i] belongs to cells[i], so places must be at least as long as cells. Shuffle relies on
// this: it reorders only the tiles, and each one then travels to another place.
Sequence MoveTo(const Tiles& cells, const std::vector<Vec2>& places, Seconds time, Ease ease) {
  Sequence move;
  for (size_t i = 0; i < cells.size(); ++i)
    move.Join(Tween::MoveLocal(cells[i]->node(), places[i], time, ease));
  return move;
}

// One after the other they turn their backs.
Sequence Close(const Tiles& cells) {
  Sequence close;
  Seconds at{};
  for (const auto& cell : cells) {
    close.Insert(at, Tween::PunchScale(cell->node(), 0.2f, kFlip, {.vibrato = 1}));
    // The tile turns in the middle of its punch, 0.125 s after its own start. The next one starts
    // after 0.03 s already, so the flips overlap: with 25 tiles the last starts at 0.72 s and is
    // done at 0.97 s.
    close.CallAt(at + kFlip / 2, {cell, &Cell::ResetWithSound});
    at += kBetweenFlips;
  }
  return close;
}

}  // namespace

void MineMachine::Setup(const MineModel& model, const Ref<HitController>& hits, int segmentIndex,
                        int boardIndex, int riskIndex) {
  const MineRiskModel& risk = model.Segments.at(segmentIndex).Risks.at(riskIndex);
  const MineBoard& mines = risk.Boards.at(boardIndex);
  // Each cell without a mine holds a gem. MineRiskModel::Validate refuses boards where this would
  // be 0.
  const int gems = risk.CellCount - mines.MineCount;
  // The first gem at the highest price wins the board: another one could only lose it.
  std::vector<float> multipliers = mines.ChanceModel.Multipliers;
  // max_element finds the first of equal maxima, so {1.2, 1.5, 2, 2} becomes {1.2, 1.5, 2} and
  // three reveals are enough. The list needs at least one entry, as next must have something to
  // step over.
  multipliers.erase(std::next(std::ranges::max_element(multipliers)), multipliers.end());
  CellMachine::Setup({.cellCount = risk.CellCount,
                      .mineCount = mines.MineCount,
                      .gemCount = gems,
                      .maxRevealCount = std::min(gems, static_cast<int>(multipliers.size())),
                      .multipliers = multipliers,
                      .probabilities = mines.ChanceModel.WinProbabilities,
                      .drawsKey = Format("m_b{0}_r{1}_cc{2}", boardIndex, riskIndex, risk.CellCount),
                      .drawsLength = model.DistributionSampleCount},
                     model.DecisionType, hits);
  PreviewCells();
}

void MineMachine::OnCreate() {
  CellMachine::OnCreate();
  onWon.Add(*this, &MineMachine::Triumph);
}

void MineMachine::PrepareContainer() {
  RectTransformUtils::FitCells(*grid, grid->node(),
                               RectTransformUtils::CalculateBestDivision(board().cellCount),
                               RectTransformUtils::CellShape::Square);
}

Task<> MineMachine::Shuffle() {
  // Handed to each wait below, so that the shuffle ends together with the machine.
  const CancellationToken token = DestroyToken();
  // A list of its own: shuffling it leaves the order of the machine's cells alone.
  Tiles cells = activeCells();
  std::vector<Vec2> slots, apart;
  const Vec2 middle = grid->node().LocalRect().center();
  for (const auto& cell : cells) {
    const Vec2 slot = slots.emplace_back(cell->node().LocalPosition());
    // A tile 200 to the right of the middle moves to 206, one in the middle stays.
    apart.push_back(slot + (slot - middle) * kSpread);
  }

  co_await MoveTo(cells, apart, 0.3s, Ease::InOutBack).Await(token);
  co_await Delay(kBreath, token);
  // The tiles do not move here; this only makes them turn over in random order.
  std::ranges::shuffle(cells, Random::Default());
  co_await Close(cells).Await(token);
  co_await Delay(kBreath, token);
  for (int i = 0; i < kShuffles; ++i) {
    std::ranges::shuffle(cells, Random::Default());
    FeedbackManager::Provider().Feed(Feedback::Shuffle);
    // The first two rounds go to the wider places and the last one to the slots, so the grid ends
    // up closed again. No two tiles share a place, because the places keep their order and only
    // the tiles are mixed.
    co_await MoveTo(cells, i + 1 < kShuffles ? apart : slots, 0.4s, Ease::OutBack).Await(token);
  }
}

Task<> MineMachine::StartNewGame() {
  co_await CellMachine::StartNewGame();
  InviteToTouch();
}

void MineMachine::VibratePlayableCells() {
  CellMachine::VibratePlayableCells();
  InviteToTouch();
}

float MineMachine::RingOf(const Cell& cell) const {
  const Vec2 middle = grid->node().LocalRect().center();
  const Vec2 way = (cell.node().LocalPosition() - middle) / (grid->cellSize + grid->spacing);
  // The larger of the two distances makes the rings square. On a centred 5x5 grid the middle tile
  // has 0, its eight neighbours 1 and the corners 2; on a 4x4 grid there are only 0.5 and 1.5.
  return std::max(std::abs(way.x), std::abs(way.y));
}

// A wave of light runs from the middle over the tiles that can be touched.
void MineMachine::InviteToTouch() {
  for (const auto& cell : PlayableCells()) {
    if (cell->button->interactable) cell->Get<MineCellAnimator>()->Blink(kBetweenRings * RingOf(*cell));
  }
}

// Nothing is left to win.
void MineMachine::Triumph() {
  if (RemainingGems() > 0) return;
  for (const auto& cell : activeCells()) cell->Get<MineCellAnimator>()->Leap(kBetweenLeaps * RingOf(*cell));
}

Task<> MineMachine::ContinueGame(ICell::Result result) {
  // With the last mine saved, nothing can happen to the gems that are left.
  if (result == ICell::Result::ShieldedBomb && RemainingMineCount() == 0)
    SetGemReveals(board().maxRevealCount);
  // Comes after the count of reveals is set, so that the base class goes on from the new count.
  co_await CellMachine::ContinueGame(result);
}

}  // namespace gems

/*
 * Runs the climb up a tower in which one gem is to be found per row. GemReveals() is both the
 * number of gems found and the index of the row in play, and most choices here follow from it.
 * Setup hands the tower to CellMachine and Rebuild lays it out. An opened window comes back
 * through OnWindowOpened, ContinueGame scrolls and opens the next row, and Triumph ends a won
 * climb. The cells are listed row by row from the lowest, which CellsInRow relies on.
 */
#include "games/board/ferunt/FeruntMachine.h"

#include <algorithm>
#include <cmath>

#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr float kLowestRow = 104, kHighestRow = 156;  // on long phones a low tower grows
constexpr float kSmallestTower = 0.75f;               // of its size; one that is still too high is scrolled
constexpr float kPriceWidth = 110;

}  // namespace

void FeruntMachine::OnCreate() {
  CellMachine::OnCreate();
  // The player does not drag the tower; it moves when the code scrolls it.
  scrollView->vertical = false;
  onCellRevealed.Add(*this, &FeruntMachine::OnWindowOpened);
  onWon.Add(*this, &FeruntMachine::Triumph);
}

// --- Between two climbs

void FeruntMachine::Setup(const FeruntModel& model, const Ref<HitController>& hits, int segmentIndex,
                          int boardIndex, int riskIndex) {
  const FeruntBoardModel& tower = model.Segments.at(segmentIndex).Boards.at(boardIndex);
  const FeruntRiskModel& risk = tower.Risks.at(riskIndex);
  // PrepareContainer and CellsInRow count by it, so it has to be set before the rows are built.
  _columnCount = tower.ColumnCount;
  // Mines and gems are given for one row, not for the tower: 3 columns with 1 mine leave 2 gems.
  // One gem per row is enough, so the most that can be found is the number of rows.
  CellMachine::Setup({.cellCount = tower.RowCount * tower.ColumnCount,
                      .mineCount = risk.MineCountByRow,
                      .gemCount = tower.ColumnCount - risk.MineCountByRow,
                      .maxRevealCount = tower.RowCount,
                      .multipliers = risk.ChanceModel.Multipliers,
                      .probabilities = risk.ChanceModel.WinProbabilities,
                      .drawsKey = Format("ferunt_b{0}_r{1}_c{2}_rc{3}", boardIndex, riskIndex,
                                         tower.ColumnCount, tower.RowCount),
                      .drawsLength = model.DistributionSampleCount},
                     model.DecisionType, hits);
  Rebuild();
}

void FeruntMachine::PrepareContainer() {
  const float columns = static_cast<float>(_columnCount), rows = static_cast<float>(TotalRowCount());
  const Node& cells = grid->node();
  grid->columns = _columnCount;
  // With 756 of width, 3 columns and gaps of 12, a window is (756 - 24) / 3 = 244 wide.
  grid->cellSize.x = (cells.Width() - grid->spacing.x * (columns - 1)) / columns;

  Node& tower = *scrollView->content;
  // Measured before the tower is resized. It stays the same, as the cells are inset by fixed
  // amounts.
  const float around = tower.Height() - cells.Height();  // its foot and its roof
  const float free = scrollView->viewport().Height() - around;
  // There is one gap less than there are rows, hence the added spacing. With a viewport of 1294,
  // 294 around the cells and 8 rows, it is 1012 / 8 - 12 = 114.5; 20 rows would get 38.6 and are
  // held at 104.
  grid->cellSize.y = std::clamp((free + grid->spacing.y) / rows - grid->spacing.y, kLowestRow, kHighestRow);
  tower.SetSize({tower.Width(), around + rows * (grid->cellSize.y + grid->spacing.y) - grid->spacing.y});
  // In the same viewport, 12 rows of 104 make a tower of 1674, which shrinks to 0.77 and fits. 20
  // rows make 2602, stop at 0.75 and have to be scrolled.
  tower.SetScale(std::clamp(scrollView->viewport().Height() / tower.Height(), kSmallestTower, 1.0f));
}

void FeruntMachine::Rebuild() {
  Generate();
  for (const auto& window : activeCells()) {
    // Puts the nodes in the order of the list, so that the grid places a window in the row that
    // CellsInRow counts it to.
    window->node().SetAsLastSibling();
    window->SetStateImmediately(Cell::State::Inactive);
  }
  OpenRow(0);
  ConfigureCellInteractable(true);
  // Goes with the scroll position set below; ScrollToRowIfNeeded reckons from it.
  _bottomVisibleRow = 0;
  scrollView->Stop();
  scrollView->SetNormalizedY(0);

  // The climber takes its place from the first window, whose position is right only after this.
  RefreshLayout(grid->node());
  climber->WaitBelow(activeCells().front()->node());
  // Beside a smaller tower there is room for them: their amounts stay as easy to read.
  prices->Create(board().multipliers, {kPriceWidth / scrollView->content->scale().x, grid->cellSize.y});
  for (const auto& light : treasure) Tween::Fade(light, 1, 0.3s);
  flare->node().SetActive(false);
}

// --- Rows

std::vector<Ref<Cell>> FeruntMachine::CellsInRow(int row) const {
  const auto& all = activeCells();
  const auto column = [&](int i) {
    // Held to the end of the list: with 3 columns and 8 rows, row 2 is cells 6 to 8, while row 8
    // begins and ends at 24 and is empty. So asking for the row above the top is allowed.
    return all.begin() + std::min<ptrdiff_t>(i * _columnCount, std::ssize(all));
  };
  return {column(row), column(row + 1)};
}

std::vector<Ref<Cell>> FeruntMachine::PlayableCells() const {
  std::vector<Ref<Cell>> windows = CellsInRow(GemReveals());
  // After a shielded bomb the same row goes on, without the window that is open already.
  std::erase_if(windows, [](const auto& window) { return window->IsRevealed(); });
  return windows;
}

void FeruntMachine::ConfigureCellInteractable(bool isInteractable) {
  // First the whole tower is shut, so that rows left behind cannot be tapped.
  CellMachine::ConfigureCellInteractable(false);
  for (const auto& window : PlayableCells()) window->button->interactable = isInteractable;
}

void FeruntMachine::OpenRow(int row) {
  for (const auto& window : CellsInRow(row)) {
    // Skips a window that a shielded bomb has left open when its row is opened again.
    if (!window->IsRevealed()) window->SetState(Cell::State::Hidden).Forget();
  }
}

void FeruntMachine::PresetResults() {
  for (int row = 0; row < TotalRowCount(); ++row) {
    const std::vector<Ref<Cell>> windows = CellsInRow(row);
    const auto found = std::ranges::count_if(windows, [](const auto& window) {
      return window->IsRevealed() && window->CellResult() != ICell::Result::Gem;
    });
    // Mines that were already hit count towards the row: with 2 mines and one of them found, 1 is
    // left to place. That keeps the number per row true to the board.
    FillRemainingCells(windows, board().mineCount - static_cast<int>(found));
  }
}

// --- The climb

void FeruntMachine::OnWindowOpened(ICell& opened) {
  const bool isGem = opened.CellResult() == ICell::Result::Gem;
  // A gem is counted by the time this runs, a bomb is not. The third gem lies in row 2 while
  // GemReveals() is 3; a bomb in that row leaves it at 2.
  for (const auto& window : CellsInRow(isGem ? GemReveals() - 1 : GemReveals())) {
    if (!window->IsRevealed()) window->SetState(Cell::State::Inactive).Forget();
  }
  // No gem means no new price, so it ends here.
  if (!isGem) return climber->Slip();
  climber->JumpInto(opened.node());
  prices->Reach(GemReveals());
}

void FeruntMachine::PutOutLights() {
  CellMachine::PutOutLights();
  prices->Reach(0);
  // Rebuild brings them back to full.
  for (const auto& light : treasure) Tween::Fade(light, 0.3f, 0.3s);
}

Task<> FeruntMachine::ContinueGame(ICell::Result result) {
  if (result == ICell::Result::ShieldedBomb) climber->ClimbBack();
  // Neither a bomb nor the last gem opens a row. After a shielded bomb GemReveals() has not grown,
  // so the same row opens again.
  if (result != ICell::Result::Bomb && RemainingGems() > 0) {
    // Awaited, so that the row opens once it is in view.
    co_await ScrollToRowIfNeeded(GemReveals());
    OpenRow(GemReveals());
  }
  co_await CellMachine::ContinueGame(result);
}

// With gems left the player took the reward on the way, and the climber cheers where it sits.
void FeruntMachine::Triumph() { RemainingGems() > 0 ? climber->Cheer() : TakeTreasure().Forget(); }

// Through the highest window and on into the turret: that is what the climb is for.
Task<> FeruntMachine::TakeTreasure() {
  const CancellationToken token = DestroyToken();
  // The last gem has just started a jump into the highest window. Without this wait the next
  // JumpInto would cut it off; the second wait does the same for Cheer.
  co_await Delay(Climber::kJump, token);
  climber->JumpInto(*turret);
  co_await Delay(Climber::kJump, token);
  climber->Cheer();
  Tween::PunchScale(climber->gem, 0.5f, 0.3s, {.vibrato = 1, .elasticity = 0});
  flare->node().SetActive(true);
  flare->Play();
}

// --- What is in view

// A tower that nobody climbs is as high as there is room for.
void FeruntMachine::OnRectChanged() {
  // Rebuilding lays out a new tower, so it is done just between climbs. During one, the current
  // row is merely brought into view.
  if (IsReadyToUse()) return Rebuild();
  if (GemReveals() > 0) ScrollToRowIfNeeded(GemReveals()).Forget();
}

float FeruntMachine::SeenHeight() const {
  // In the tower's own units: at a scale of 0.75, a viewport of 1294 shows about 1725.
  return scrollView->viewport().Height() / scrollView->content->scale().y;
}

int FeruntMachine::VisibleRowCount() const {
  const float spacing = grid->spacing.y;
  // Again with one gap less than rows: (1725 + 12) / 116 is 14.97, so 14 whole rows of 104 are
  // seen.
  const float rows = (SeenHeight() + spacing) / (spacing + grid->cellSize.y);
  return std::max(1, static_cast<int>(std::floor(rows)));
}

Task<> FeruntMachine::ScrollToRowIfNeeded(int row) {
  const int visible = VisibleRowCount();
  // With 14 rows in view from row 0 and a threshold of 2, rows up to 11 leave the tower where it
  // is, and row 12 scrolls it.
  if (row <= _bottomVisibleRow + visible - scrollTriggerThreshold - 1) co_return;
  const int last = std::max(0, TotalRowCount() - visible);
  // Of 20 rows with 14 in view, the lowest visible one can be 6 at most, so that the view ends at
  // the top row.
  _bottomVisibleRow = std::clamp(row - scrollRowOffset, 0, last);

  const float hidden = scrollView->content->Height() - SeenHeight();
  if (hidden <= 0) co_return;
  // The scroll position is a share of the hidden height: row 3 lies 3 * 116 = 348 up, which of 877
  // hidden gives about 0.4.
  const float below = static_cast<float>(_bottomVisibleRow) * (grid->cellSize.y + grid->spacing.y);
  // With the top row the roof comes into view.
  const float position = _bottomVisibleRow == last ? 1 : std::min(below / hidden, 1.0f);
  co_await Tween::ScrollY(scrollView, position, scrollDuration, Ease::OutCubic).Await(DestroyToken());
}

}  // namespace gems

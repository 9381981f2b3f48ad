#include "games/tables/thimbles/ThimbleMachine.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "foundation/util/ListExtensions.h"
#include "games/tables/thimbles/Cup.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

using Cups = std::vector<Ref<Cell>>;

constexpr float kRowWidth = 860;
constexpr int kRounds = 8;
constexpr Seconds kFirstRound = 0.42s, kLastRound = 0.2s;  // the eye gets used to it
constexpr Seconds kBetweenRounds = 0.05s;
constexpr float kAside = 0.2f * kUnitsPerWorld;  // so far they keep out of each other's way

// In front of the others to the right, and behind them to the left.
Tween Slide(const Cell& cell, Vec2 to, Seconds time) {
  Cup& cup = CupOf(cell);
  const Vec2 from = cell.node().LocalPosition();
  const float side = to.x > from.x ? 1 : -1;
  return Tween::Value(cup, 0, 1, time, Ease::InOutQuad, [&cup, from, to, side](float way) {
    const float aside = side * std::sin(way * std::numbers::pi_v<float>);
    cup.Pass(from + (to - from) * way - Vec2{0, kAside * aside}, 0.1f * aside, -8 * aside);
  });
}

}  // namespace

void ThimbleMachine::OnCreate() {
  CellMachine::OnCreate();
  GlanceAround().Forget();
}

// --- Before a round

void ThimbleMachine::Setup(const ThimbleModel& model, const Ref<HitController>& hits, int segmentIndex,
                           int boardIndex, int riskIndex) {
  const ThimbleBoardModel& cups = model.Segments.at(segmentIndex).Boards.at(boardIndex);
  const ThimbleRiskModel& balls = cups.Risks.at(riskIndex);
  CellMachine::Setup(
      {.cellCount = cups.CellCount,
       .mineCount = cups.CellCount - balls.ItemCount,
       .gemCount = balls.ItemCount,
       .maxRevealCount = 1,
       .multipliers = balls.Multipliers,
       .probabilities = balls.WinProbabilities,
       .drawsKey = Format("th_b{0}_r{1}_cc{2}_s{3}", boardIndex, riskIndex, cups.CellCount, segmentIndex),
       .drawsLength = model.DistributionSampleCount},
      model.DecisionType, hits);
  ShowCups();
}

void ThimbleMachine::PrepareContainer() {
  const float cups = static_cast<float>(board().cellCount);
  const float width = cups * grid->cellSize.x + (cups - 1) * grid->spacing.x;
  grid->node().SetScale(std::min(1.0f, kRowWidth / width));
}

void ThimbleMachine::ShowCups() {
  Generate();
  PreviewCells();
  for (const auto& cell : activeCells()) CupOf(*cell).Raise();
}

Task<> ThimbleMachine::Shuffle() {
  const CancellationToken token = DestroyToken();
  co_await Delay(std::exchange(timeToLook, {}), token);
  Cups cups = activeCells();
  std::vector<Task<>> closing;
  for (const auto& cup : cups) closing.push_back(cup->SetState(Cell::State::Hidden));
  co_await WhenAll(std::move(closing));
  co_await Delay(0.3s, token);
  for (const auto& cup : cups) cup->SetResult(ICell::Result::None);

  const auto x = [](const auto& cup) { return cup->node().LocalPosition().x; };
  std::ranges::sort(cups, {}, x);
  std::vector<Vec2> places;
  for (const auto& cup : cups) places.push_back(cup->node().LocalPosition());
  for (int round = 0; round < kRounds; ++round) {
    ListExtensions::ShuffleWithDerangement(cups);
    const Seconds time =
        kFirstRound + (kLastRound - kFirstRound) * (static_cast<float>(round) / (kRounds - 1));
    Sequence slides;
    for (const bool isInFront : {false, true}) {
      for (size_t i = 0; i < cups.size(); ++i) {
        if ((places[i].x > x(cups[i])) != isInFront) continue;
        cups[i]->node().SetAsLastSibling();
        slides.Join(Slide(*cups[i], places[i], time));
      }
    }
    FeedbackManager::Provider().Feed(Feedback::Shuffle);
    co_await slides.Await(token);
    co_await Delay(kBetweenRounds, token);
  }
  // The grid leaves them where they are.
  for (const auto& cup : cups) {
    cup->node().SetAsLastSibling();
    CupOf(*cup).Show(Cup::Face::Idle);
  }
}

// --- The round

Cups ThimbleMachine::PlayableCells() const {
  Cups cups = CellMachine::PlayableCells();
  std::erase_if(cups, [](const auto& cup) { return CupOf(*cup).hasLeft(); });
  return cups;
}

void ThimbleMachine::ConfigureCellInteractable(bool isInteractable) {
  CellMachine::ConfigureCellInteractable(isInteractable);
  const Cups cups = PlayableCells();
  const bool canPick =
      isInteractable && !cups.empty() && cups.front()->cellState.state() == Cell::State::Hidden;
  for (const auto& cup : cups) CupOf(*cup).SetPickable(canPick);
  Tween::Fade(invitation, canPick ? 1 : 0, 0.2s);
}

void ThimbleMachine::RemoveCup() {
  Cups empty = PlayableCells();
  // Most contents are decided only by the pick.
  std::erase_if(empty, [](const auto& cup) { return cup->CellResult() == ICell::Result::Gem; });
  if (RemainingMineCount() == 0 || empty.empty()) return;
  const Ref<Cell> cup = EnumerableUtils::PickRandom(empty);
  cup->button->interactable = false;
  ProcessRemoveCell();
  CupOf(*cup).Leave().Forget();
}

// --- Nobody does anything

Task<> ThimbleMachine::GlanceAround() {
  while (true) {
    co_await Delay(1.7s, DestroyToken());
    if (const Cups cups = PlayableCells(); !cups.empty())
      CupOf(*EnumerableUtils::PickRandom(cups)).GlanceAround();
  }
}

}  // namespace gems

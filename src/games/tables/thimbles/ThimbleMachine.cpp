/*
 * Runs a row of cups on top of the general cell machine, with balls as its gems and empty cups as
 * its mines. Setup turns the chosen board and risk into such a cell board and shows the cups
 * raised; Shuffle later closes them, wipes their results and slides them about. PlayableCells
 * leaves out the cups that have walked off, and picking, removal and the idle glances all go
 * through it.
 */
#include "games/tables/thimbles/ThimbleMachine.h"

#include <algorithm>
#include <cmath>
#include <map>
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
constexpr int kSwaps = 7;
// The times shrink from 0.34 s over 0.277 s and 0.226 s to about 0.10 s for the seventh swap.
constexpr Seconds kFirstSwap = 0.34s;
constexpr float kNextSwap = 0.815f;              // of the time of the one before: the eye gets used to it
constexpr float kAside = 0.2f * kUnitsPerWorld;  // so far they keep out of each other's way

// Everyone moves; from four on, the shuffle may have found only its own place for the last one.
void ChangePlaces(Cups& cups) {
  // Needs at least one cup. Say A B C D comes back as B C A D: D has kept its place, so it changes
  // with the first and D C A B is left. The one swapped to the end was in front, so it moves as
  // well.
  const Ref<Cell> last = cups.back();
  ListExtensions::ShuffleWithDerangement(cups);
  if (cups.back() == last) std::swap(cups.front(), cups.back());
}

// All at once, in front of the others to the right and behind them to the left.
Tween Slide(const Cups& cups, const std::vector<Vec2>& places, Seconds time) {
  Sequence slides;
  // Sorted by the way to go, so whoever goes farthest to the right is drawn last and on top.
  // Several cups may have the same way, and a plain map would drop all but one of them.
  std::multimap<float, Ref<Node>> fromBackToFront;
  for (size_t i = 0; i < cups.size(); ++i) {
    Cup& cup = CupOf(*cups[i]);
    const Vec2 from = cup.node().LocalPosition(), way = places[i] - from;
    fromBackToFront.emplace(way.x, cup.node());
    slides.Join(Tween::Value(cup, 0, 1, time, Ease::InOutQuad, [&cup, from, way](float part) {
      // The sine is 0 at both ends and 1 halfway, so cups start and land exactly on their places,
      // upright and unscaled by the arc. A cup with no way to go sideways swings as if it went
      // left.
      const float aside = (way.x > 0 ? 1 : -1) * std::sin(part * std::numbers::pi_v<float>);
      cup.Pass(from + way * part - Vec2{0, kAside * aside}, 0.1f * aside, -8 * aside);
    }));
  }
  for (const auto& [way, cup] : fromBackToFront) cup->SetAsLastSibling();
  FeedbackManager::Provider().Feed(Feedback::Shuffle);
  return slides;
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
  // There is one gap fewer than cups. Five cups of 200 with gaps of 20 take 1080, which gives a
  // scale of 860 / 1080, about 0.8; a row that fits is never enlarged.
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
  // Taking the time also sets it back to zero, so it holds for one round only.
  co_await Delay(std::exchange(timeToLook, {}), token);
  Cups cups = activeCells();
  std::vector<Task<>> closing;
  for (const auto& cup : cups) closing.push_back(cup->SetState(Cell::State::Hidden));
  co_await WhenAll(std::move(closing));
  co_await Delay(0.3s, token);
  for (const auto& cup : cups) cup->SetResult(ICell::Result::None);

  // From here on cups[i] belongs on places[i], from left to right. The places stay fixed while the
  // cups are reordered, and the first and last place must be the outer ones for the middle to be
  // right.
  std::ranges::sort(cups, {}, [](const auto& cup) { return cup->node().LocalPosition().x; });
  std::vector<Vec2> places;
  for (const auto& cup : cups) places.push_back(cup->node().LocalPosition());
  Seconds time = kFirstSwap;
  for (int swap = 0; swap < kSwaps; ++swap, time *= kNextSwap) {
    ChangePlaces(cups);
    co_await Slide(cups, places, time).Await(token);
    co_await Delay(0.05s, token);
  }

  // Who has kept an eye on a ball until now loses it: all meet in one place and hop as one.
  const Vec2 middle = (places.front() + places.back()) / 2;
  co_await Slide(cups, std::vector(cups.size(), middle), 0.22s).Await(token);
  Sequence hop;
  for (const auto& cup : cups) {
    hop.Join(Tween::MoveY(CupOf(*cup).figure, 50, 0.1s, Ease::OutQuad).Loops(2, Loop::BackAndForth));
  }
  co_await hop.Await(token);
  ChangePlaces(cups);
  co_await Slide(cups, places, 0.3s).Await(token);

  // The grid leaves them where they are.
  for (const auto& cup : cups) {
    // Slide has left the children in the order of their last movement; going from left to right
    // makes their order match the places again.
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
  // The first cup speaks for the row, as Shuffle closes them all together. Cups still held up
  // can't be picked.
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
  // Before anything else, so that a cup on its way out can't be picked any more.
  cup->button->interactable = false;
  ProcessRemoveCell();
  CupOf(*cup).Leave().Forget();
}

// --- Nobody does anything

Task<> ThimbleMachine::GlanceAround() {
  // The loop has no end of its own and relies on the destroy token to cancel the wait. With no
  // cups to play, a turn is skipped.
  while (true) {
    co_await Delay(1.7s, DestroyToken());
    if (const Cups cups = PlayableCells(); !cups.empty())
      CupOf(*EnumerableUtils::PickRandom(cups)).GlanceAround();
  }
}

}  // namespace gems

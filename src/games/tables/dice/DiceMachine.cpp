/*
 * Draws a number from a distribution kept for each bet amount, then animates it. A round goes
 * through Roll, ShowRollAsync, ShowRollResult and Finish: Roll marks the machine as busy and
 * settles the number before anything moves, the animation only displays it, and Finish makes the
 * machine ready again. Setup starts over for another board and drops the distributions, as they
 * depend on the board's size and index.
 */
#include "games/tables/dice/DiceMachine.h"

#include <algorithm>

#include "foundation/util/StringUtils.h"
#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Tween.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

constexpr int kNumbers = 21;  // fly by before the drawn one

// Grows with the square of the position: number 0 waits about 35.2 ms, number 10 is halfway (11 /
// 22) and waits 61.25 ms, and number 20 waits about 130.7 ms.
constexpr Seconds PauseAfter(int number) {
  const float slowness = static_cast<float>(number + 1) / (kNumbers + 1);
  return 35ms + 105ms * slowness * slowness;
}

// The sum of the same pauses, about 1.45 s, so the stone's tumble ends when the drawn number
// appears, even if kNumbers or the pauses change.
constexpr Seconds RollTime() {
  Seconds time{};
  for (int i = 0; i < kNumbers; ++i) time += PauseAfter(i);
  return time;
}

}  // namespace

void DiceMachine::Setup(const DiceBoardModel& board, int boardIndex) {
  SetReadyToUse(false);
  _board = board;
  _boardIndex = boardIndex;
  _rollsByBet.clear();
  rollResultState.HideAll();
  rolledNumberText->color = Color::White();
  rolledNumberText->paint.color = Color::White();
  rolledNumberText->SetText("-");
  SetReadyToUse(true);
}

void DiceMachine::SetSelectedNumber(int number) { selectedNumberText->SetText(std::to_string(number)); }

int DiceMachine::Roll(int64_t betAmount) {
  SetReadyToUse(false);
  IsRunning = true;
  // A new amount gets an empty pointer here, which is filled below; later rolls with that amount
  // go on with the same distribution.
  auto& rolls = _rollsByBet[betAmount];
  if (!rolls) {
    const auto count = static_cast<size_t>(_board.Count());
    rolls = DistributorCreation::CreateCachedRandomDistribution(
        std::vector(count, 1 / static_cast<float>(count)), _board.DistributionSampleCount,
        Format("d_b{0}_bet{1}", _boardIndex, betAmount), 1);
  }
  // The distribution counts from 0: on a board from 1 to 100, a value of 0 stands for the number
  // 1.
  return _board.Min + rolls->GetValue();
}

Task<> DiceMachine::ShowRollAsync(int rolled, DiceSide side) {
  const CancellationToken token = DestroyToken();
  rollResultState.HideAll();
  rolledNumberText->color = Color::White();
  rolledNumberText->paint.color =
      Corners::TopToBottom(Color::White(), side == DiceSide::Under ? underRollColor : overRollColor);
  stone->Tumble(RollTime());

  const double start = Clock::Get().ExactTime();
  double due = start;
  for (int i = 0; i < kNumbers; ++i) {
    // Only for show: these numbers don't come from the bet's distribution, and may repeat or hit
    // the drawn one.
    ShowNumber(Random::Default().Whole(_board.Min, _board.Max + 1));
    FeedbackManager::Provider().Feed(rollSound, {.volume = HeardAt(0.2f)});
    // Each wait makes up for the part of a frame by which the last one was too long.
    due += PauseAfter(i).count();
    co_await Delay(Seconds(due - Clock::Get().ExactTime()), token);
  }
  ShowNumber(rolled);
  co_await Delay(0.25s, token);
}

void DiceMachine::ShowNumber(int number) {
  rolledNumberText->SetText(std::to_string(number));
  Tween::Scale(rolledNumberText->node(), 1, 0.1s).From(1.06f);
}

void DiceMachine::ShowRollResult(int64_t reward, int64_t paid) {
  const bool isWin = reward > 0;
  rollResultState.Set(isWin ? RollResult::Win : RollResult::Lose);
  // Show is reached only after a win. The plain pop is for losses, and for wins where Show returns
  // false.
  if (!isWin || !resultBadge->Show(reward))
    Tween::Scale(resultBadge->node(), 1, 0.18s, Ease::OutBack).From(0.7f);
  if (isWin) {
    wonText->ShowAmount(reward);
    stone->ShowWin();
  } else {
    // A round that cost nothing has no lost amount to name, so words take its place.
    lostText->SetText(paid > 0 ? "−" + StringUtils::ToDotNumber(paid) : Localized("DICE.MISSED"));
    stone->ShowLoss();
    Tween::Tint(rolledNumberText, Mix(DiceStone::kSunk, Color::White(), 0.5f), 0.15s);
  }
}

void DiceMachine::Finish() {
  IsRunning = false;
  SetReadyToUse(true);
}

}  // namespace gems

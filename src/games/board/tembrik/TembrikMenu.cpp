/*
 * Runs the rounds, one for each arrow, several of which may overlap. Play starts Shoot, which
 * draws the sector and fixes the reward, waits for the flight and then calls OnHit to show and pay
 * it. The count of arrows in the air drives the machine's IsRunning, and a change of board waits
 * until it is back at 0.
 */
#include "games/board/tembrik/TembrikMenu.h"

#include <algorithm>
#include <cmath>

#include "foundation/util/ListExtensions.h"
#include "frame/lobby/Experience.h"
#include "frame/popups/RewardArgs.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "ui/effects/GemFlight.h"
#include "ui/effects/SlotVFX.h"
#include "ui/theme/Theme.h"

namespace gems {

// --- The target

const TembrikBoardModel& TembrikMenu::Board() {
  return ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex());
}

std::vector<std::string> TembrikMenu::BoardOptionDescriptions() {
  // The first board is the base, so three boards give 0, +1 and +2.
  std::vector<std::string> prizes{"0"};
  for (int more = 1; more < std::ssize(currentSegment().Boards); ++more)
    prizes.push_back(Format("+{0}", more));
  return prizes;
}

void TembrikMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  // The key names all three choices that pick the weights, so samples made for one target aren't
  // used for another.
  machine->Setup(ListExtensions::AtNearest(Board().Risks, SelectedRiskIndex()),
                 Format("tembrik_s{0}_r{1}_b{2}", segmentIndex(), SelectedRiskIndex(), SelectedBoardIndex()),
                 MachineModel().SpinSpeed);
}

// --- An arrow

bool TembrikMenu::Play(bool isRewarded) {
  if (!BaseMainMenuSegmented::Play(isRewarded)) return false;
  Shoot().Forget();
  return true;
}

// The stake of each arrow is its own: others may still fly, and hit later.
Task<> TembrikMenu::Shoot() {
  machine->IsRunning = ++_arrowsInTheAir > 0;
  const Ref<TembrikSector> sector = machine->DrawSector();
  const float multiplier = sector->multiplier();
  // Settled before the flight, which only shows it. A bet of 333 at x1.5 makes 499.5 and pays 499.
  const int64_t reward = TimesTruncated(CurrentBet(), multiplier);
  const OpenStakes::Id stake = OpenStakes::Get().Open(reward);

  Vec2 at;
  // A failed flight must still be counted down and paid; the place then keeps its initial value.
  // It is written by reference into this coroutine's frame, which lasts through the wait.
  co_await EvenIfItFails([](Ref<ArrowMachine> shooter, Ref<TembrikSector> hit, Vec2& where) -> Task<> {
    where = co_await shooter->Shoot(hit);
  }(machine, sector, at));
  machine->IsRunning = --_arrowsInTheAir > 0;
  OpenStakes::Get().Close(stake);
  OnHit(multiplier, reward, at);
}

void TembrikMenu::OnHit(float multiplier, int64_t reward, Vec2 at) {
  constexpr float kWinPerGem = 100, kMostGems = 10;
  const bool isWin = multiplier > 0;
  owl->LookAt(multiplier);
  ShowAmount(reward, at);
  if (isWin) {
    Experience::Progress(Configs()->PelmarExperience);
    // x1.5 sends 1 gem, x250 sends 3, and above x900 it is 10.
    FlyGemsToBalance(at, static_cast<int>(std::clamp(std::ceil(multiplier / kWinPerGem), 1.0f, kMostGems)),
                     0.1s)
        .Forget();
  }
  TellEnd(reward);
  FinishAndGiveReward(reward, isWin ? multiplier : 0, isWin);
  // The right side of |= runs even when the flag is already set, so each hit counts as a play.
  _isBoardOutdated |= ProgressRemainingPlayCount();
  // Setup takes back the sectors that flying arrows are still bound for, so it waits for the last
  // of them.
  if (_isBoardOutdated && !machine->IsRunning) {
    _isBoardOutdated = false;
    UpdateBoard();
  }
  UpdateGameState(machine->IsRunning);
}

// In the middle of the target, a little to the arrow's side. There also a long one has room.
void TembrikMenu::ShowAmount(int64_t reward, Vec2 arrow) {
  // Shows the whole reward, not the profit: with a stake of 250, 375 gives a bright +375, 100 a
  // dim +100 without the sound, and 0 gives −250.
  const int64_t stake = PaidStake(), shown = reward > 0 ? reward : -stake;
  if (shown == 0) return;
  const bool isGain = reward > stake, isLarge = isGain && IsLarge(reward, Account().SoftCurrencyBalance());
  const EffectType size = isLarge ? EffectType::SlotBigWin : EffectType::SlotMediumWin;
  amountCreator->Spawn<SlotVFX>()
      ->Setup(words->PlaceAmount(
          {.type = size,
           .text = (shown > 0 ? "+" : "−") + FormatNumber(std::abs(shown), "#,0", kAmountStyle),
           .color = isGain ? Warm::Light : MoodOf(node()).dim,
           .at = Lerp(machine->target->node().WorldCenter(), arrow, 0.35f),
           .isGain = isGain}))
      .Play();
  if (isGain) amountCreator->PlaySoundForEffect(size);
}

}  // namespace gems

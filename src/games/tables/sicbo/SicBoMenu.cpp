/*
 * Leads a round of Sic Bo from the draw to the payout. RunRound draws the dice and works out the
 * reward before the machine shows anything, and FinishGame reads the same dice again, so the bets
 * must not change in between. The sampler has to exist by then, which TryToUpdateSegment sees to.
 */
#include "games/tables/sicbo/SicBoMenu.h"

#include <numeric>

#include "games/tables/fields/BetFields.h"
#include "platform/tasks/Waits.h"

namespace gems {

// The first numbers are free, the others open with a video; so do double and triple.
std::optional<int> SicBoMenu::UnlockBit(int option) {
  const auto type = static_cast<SicBoBetType>(option + 1);
  const bool isNumber = type <= SicBoBetType::Six;
  const bool isPattern = type == SicBoBetType::AnyDouble || type == SicBoBetType::AnyTriple;
  // With two free bets, options 0 and 1 have no bit, while 2 to 5 as well as 7 and 8 return their
  // own index.
  if (isPattern || (isNumber && option >= currentSegment().FreeBetCount)) return option;
  return std::nullopt;
}

bool SicBoMenu::TryToUpdateSegment(bool force) {
  // The base goes first, as the sampler is built from the segment that is current afterwards.
  const bool isNew = MultiBetMenuOf::TryToUpdateSegment(force);
  if (isNew) _outcomes.emplace(currentSegment().DiceChanceItems, segmentIndex());
  return isNew;
}

void SicBoMenu::ResetGame() {
  machine->ResetMachine();
  MultiBetMenuOf::ResetGame();
}

Task<> SicBoMenu::RunRound(CancellationToken stopped) {
  _dice = _outcomes->Roll();
  KeepReward(SicBoPayoutOf(Bets(), _dice).reward);
  co_await EvenIfItFails(machine->Roll(_dice, currentSegment()));
  stopped.ThrowIfCancelled();
}

Task<> SicBoMenu::FinishGame() {
  constexpr Seconds kBetweenFields = 60ms, kInSight = 2s;
  const SicBoPayout payout = SicBoPayoutOf(Bets(), _dice);
  const bool isWon = payout.reward > 0;
  machine->ShowSum(std::accumulate(_dice.begin(), _dice.end(), 0), isWon);
  TellEnd(payout.reward);

  Seconds passed{};
  for (size_t i = 0; i < Bets().size(); ++i) {
    const auto type = static_cast<SicBoBetType>(i + 1);
    if (!HasSicBoOptionWon(Bets()[i], type, _dice)) continue;
    ShowOutcome(*betButtons[i], true, SicBoRewardOf(Bets()[i], type, _dice));
    co_await Delay(kBetweenFields, DestroyToken());
    passed += kBetweenFields;
  }
  // Two seconds in all: five winning fields have used 300 ms, so 1.7 s are left. Even 13 would use
  // just 780 ms.
  co_await Delay(kInSight - passed, DestroyToken());
  // A loss hands over the whole bet in place of a reward of 0.
  FinishAndGiveReward(isWon ? payout.reward : TotalBet(), payout.multiplier, isWon);
}

}  // namespace gems

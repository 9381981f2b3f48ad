/*
 * Takes a bet, passes the player's decisions to the machine and turns the outcome of the round
 * into a verdict and a reward. Play notes the stake in _spent and starts PlayRound, which waits
 * for the machine and lends it TrySpend and Refund for what is paid on the way. Meanwhile turn
 * events set _awaitedHand, from which ShowActions fills the buttons, and Submit clears it again.
 * PlayRound must finish _lastVerdict before it hands out the reward, because CreateResultMenuArgs
 * reads it.
 */
#include "games/cards/blackjack/BlackjackMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/util/ListExtensions.h"
#include "frame/lobby/AutoPopups.h"
#include "frame/popups/ResultMenu.h"
#include "platform/app/Clock.h"
#include "platform/tasks/Waits.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

// For those who don't know the rules.
std::string_view ReasonKey(const BlackjackTable& table) {
  // The order decides when several reasons hold: if all of the player's hands are bust, that is
  // told even when the dealer is bust too. After a split, one bust hand beside a standing one
  // falls through to the dealer's cards.
  const auto& own = table.OwnSeat().hands();
  if (std::ranges::all_of(own, &BlackjackHand::IsBust)) return "BLACKJACK.BUST";
  if (table.DealersHand().IsBust()) return "BLACKJACK.DEALER_BUST";
  return table.DealersHand().IsBlackjack() ? "BLACKJACK.DEALER_BLACKJACK" : "BLACKJACK.SCORES";
}

// Folds the player's hands into one verdict. The best result starts at the enum's zero value and
// grows by std::max, which goes by the enum's order and not by money; PlayRound corrects it
// afterwards.
BlackjackVerdict VerdictOf(const BlackjackTable& table, const std::vector<BlackjackHandOutcome>& outcomes) {
  BlackjackVerdict verdict;
  std::string scores;
  bool isTie = true;
  for (const BlackjackHandOutcome& outcome : outcomes) {
    if (outcome.Seat != &table.OwnSeat()) continue;
    verdict.best = std::max(verdict.best, outcome.Result);
    verdict.stake = AddSaturated(verdict.stake, outcome.Bet);
    // One hand that is no push ends the tie for good.
    isTie &= outcome.Result == BlackjackHandResult::Push;
    // After a split both hands are listed, such as "18 + 21".
    if (!scores.empty()) scores += " + ";
    scores += std::to_string(table.OwnSeat().Hand(outcome.HandIndex).BestValue());
  }
  // A tie goes before ReasonKey, so a push against a dealer's blackjack is told as a tie and not
  // as the dealer's win.
  verdict.reason =
      Localized(isTie ? "BLACKJACK.TIE" : ReasonKey(table), scores, table.DealersHand().BestValue());
  return verdict;
}

}  // namespace

// Also behind another screen: the round goes on there.
void BlackjackMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  machine->onWorthChanged.Add(*this, [this](int64_t worth) { KeepReward(worth); });
  machine->onTurnEnded.Add(*this, [this] { ControlGroup().DimActions(); });
  Subscribe(&BlackjackMenu::OnTurnChanged);
  Subscribe(&BlackjackMenu::OnBalanceChanged);
}

// --- Between the rounds

const BlackjackRiskModel& BlackjackMenu::Risk() {
  return ListExtensions::AtNearest(currentSegment().Risks, SelectedRiskIndex());
}

// Board i seats i + 1 players, so three boards read "1", "2", "3". UpdateGameState relies on the
// same order when it takes index 0 for playing alone.
std::vector<std::string> BlackjackMenu::BoardOptionDescriptions() {
  std::vector<std::string> players;
  for (int i = 1; i <= std::ssize(Risk().Boards); ++i) players.push_back(std::to_string(i));
  return players;
}

void BlackjackMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  const int board = SelectedBoardIndex();
  // Segment, board and risk each go into the name, so every combination goes on with its own saved
  // sequence: segment 1, board 2 and risk 0 give "bj_r_s1_b2_r0". Under another format the
  // sequences already saved would not be found.
  machine->Setup(Risk(), board, MachineModel().DeckCount,
                 fmt::format("bj_r_s{}_b{}_r{}", segmentIndex(), board, SelectedRiskIndex()));
  ControlGroup().HideActions();
}

// --- A round

// Who plays alone needs no more room.
void BlackjackMenu::UpdateGameState(bool isRunning) {
  BaseMainMenuSegmented::UpdateGameState(isRunning);
  const bool hasOthers = SelectedBoardIndex() > 0;
  IsGameRunning() && hasOthers ? ControlGroup().MakeRoomForRound() : ControlGroup().MakeRoomForBetting();
}

bool BlackjackMenu::Play(bool isRewarded) {
  if (machine->IsRunning || !BaseMainMenuSegmented::Play(isRewarded)) return false;
  // Set before the round starts, because TrySpend adds to it what doubling and splitting cost. A
  // round paid for with an ad starts at 0, so GiveBack has no first bet to return.
  _spent = isPlayedWithRewardedAds() ? 0 : CurrentBet();
  PlayRound(CurrentBet()).Forget();
  if (auto* popups = Get<AutoPopups>()) popups->TryShowTutorial();
  return true;
}

Task<> BlackjackMenu::PlayRound(int64_t bet) {
  const auto round =
      co_await machine->PlayRoundAsync(bet, {.trySpend = [this](int64_t amount) { return TrySpend(amount); },
                                             .refund = [this](int64_t amount) { Refund(amount); }});
  if (!round) co_return GiveBack();

  _lastVerdict = VerdictOf(*machine->table, *round->Outcomes);
  const int64_t payout = round->TotalPayout;
  // One hand can win what the other has lost, or win beside a tie.
  BlackjackHandResult& best = _lastVerdict.best;
  // Judged by the money of all hands: with stakes of 100 each, a win that pays 200 beside a loss
  // only returns the 200 staked, so it becomes a push.
  if (payout > 0 && payout <= _lastVerdict.stake) best = BlackjackHandResult::Push;
  // Push stands above Win in the enum, so a win beside a tie arrives here as Push. With 200 + 100
  // paid on a stake of 200 it becomes a win; a blackjack keeps its own title.
  if (payout > _lastVerdict.stake && best == BlackjackHandResult::Push) best = BlackjackHandResult::Win;
  // Measured against the first bet, not the whole stake: a bet of 100, doubled and paid with 400,
  // gives 4.
  _lastMultiplier = bet > 0 ? static_cast<float>(round->TotalPayout) / static_cast<float>(bet) : 0;
  FinishAndGiveReward(round->TotalPayout, _lastMultiplier, round->IsAnyWin);
  constexpr Seconds kUntilNext = 1.3s;
  // The two waits add up to kUntilNext, with the fade as the last part. The machine is reset after
  // it, so the cards are still there to be faded.
  co_await Delay(kUntilNext - BlackjackTable::kFade, DestroyToken());
  machine->table->FadeCards();  // who was quick to collect sees them go
  co_await Delay(BlackjackTable::kFade, DestroyToken());
  machine->ResetMachine();
}

// The round has failed, and nothing of it counts.
void BlackjackMenu::GiveBack() {
  // _spent holds the first bet and what was added on the way, less what the machine has already
  // refunded, so nothing is returned twice. Refund brings it down to 0.
  if (_spent > 0) Refund(_spent);
  KeepReward(0);
}

bool BlackjackMenu::TrySpend(int64_t amount) {
  // Nothing is noted or raised when the balance falls short; the machine learns it from the false.
  if (Account().SoftCurrencyBalance() < amount) return false;
  _spent = AddSaturated(_spent, amount);
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, amount}}, .Place = EconomyPlace::Play});
  return true;
}

void BlackjackMenu::Refund(int64_t amount) {
  _spent = SubtractSaturated(_spent, amount);
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, amount}}, .Place = EconomyPlace::Play});
}

// Whatever has been paid back is handed out by the popup, also a push.
ResultMenuArgs BlackjackMenu::CreateResultMenuArgs(const std::vector<ProductItem>& rewards, float multiplier,
                                                   bool /*isWin*/) {
  // Indexed by the value of BlackjackHandResult, so the order must follow that enum.
  constexpr const char* kTitleKeys[] = {"BLACKJACK.LOSE", "BLACKJACK.WIN", "BLACKJACK.PUSH",
                                        "BLACKJACK.BLACKJACK"};
  const BlackjackHandResult best = _lastVerdict.best;
  const bool isPaid = best != BlackjackHandResult::Lose;
  // A push counts as paid here, which is why isPaid goes to the base instead of the isWin that
  // came in.
  ResultMenuArgs args = BaseMainMenuSegmented::CreateResultMenuArgs(rewards, multiplier, isPaid);
  // Else it says what he staked: of that only a part has come back.
  if (!isPaid || rewards.front().Value >= _lastVerdict.stake)
    args.Title = Localized(kTitleKeys[static_cast<size_t>(best)]);
  return args;
}

// --- The player's turn

void BlackjackMenu::Submit(BlackjackAction action) {
  // After a split, a hasty finger would decide on the second hand as well.
  const double now = Clock::Get().ExactUnscaledTime();
  // Holds back a repeat of the same action only; a different one, such as Stand soon after Hit,
  // goes through at once.
  if (action == _lastAction && now - _decidedAt < kSecondTap.count()) return;
  // A refused action leaves the time and the last action as they were, so it does not block the
  // next tap.
  if (!machine->SubmitLocalAction(action)) return;
  _lastAction = action;
  _decidedAt = now;
  // Without this a change of balance, such as the payment for a double, would bring the buttons
  // back through OnBalanceChanged.
  _awaitedHand.reset();
  ControlGroup().LockActions();
}

void BlackjackMenu::OnTurnChanged(const BlackjackTurnChangedEvent& turn) {
  // Cleared first, so that it stays empty on every turn that is not the player's.
  _awaitedHand.reset();
  if (turn.ActiveSeat == &machine->table->OwnSeat()) {
    _awaitedHand = turn.ActiveHandIndex;
    ShowActions();
  } else if (turn.State == BlackjackRoundState::Idle) {
    ControlGroup().HideActions();
  } else {
    ControlGroup().DimActions();
  }
}

// He may have bought what he needs to double.
void BlackjackMenu::OnBalanceChanged(const BalanceChangedEvent&) {
  if (_awaitedHand) ShowActions();
}

// Needs _awaitedHand to be set; both callers see to that. Doubling and splitting are offered if
// the balance covers the stake of this hand, not that of the whole round.
void BlackjackMenu::ShowActions() {
  BlackjackSeat& seat = machine->table->OwnSeat();
  const BlackjackHand& hand = seat.Hand(*_awaitedHand);
  const bool canPay = Account().SoftCurrencyBalance() >= hand.stake();
  ControlGroup().ShowActions({.canHit = hand.CanHit(),
                              .canStand = !hand.IsResolved(),
                              .canDoubleDown = canPay && hand.CanDoubleDown(),
                              .canSplit = canPay && seat.CanSplit(*_awaitedHand)});
}

}  // namespace gems

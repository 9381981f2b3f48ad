/*
 * Leads a round from the bets to the payout. RunRound draws the final count when there is none
 * yet, DealCards deals up to it, and FinishGame shows the outcome, pays and starts a new deal. The
 * machine's targetDealCount is the shared state: 0 means that no count is drawn and ranges are
 * open for chips. Videos asked for during a round wait in _askedVideo until both sides are level.
 */
#include "games/cards/andarbahar/AndarBaharMenu.h"

#include "games/tables/fields/BetFields.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr int kFirstRange = static_cast<int>(kAndarBaharSides.size());

}  // namespace

// --- The table

std::optional<int> AndarBaharMenu::UnlockBit(int option) {
  const int range = option - kFirstRange;
  // Sides give a negative range and never need unlocking. With three free ranges, options 2 to 4
  // are free and option 5 gets bit 3. The lower bound of 0 keeps a negative setting from locking a
  // side.
  return range >= std::max(0, currentSegment().FreeRangeBetCount) ? std::optional(range) : std::nullopt;
}

// Who has seen cards of a deal knows too much about how many it takes, but nothing about the side.
bool AndarBaharMenu::IsOptionOpen(int option) const {
  return option < kFirstRange || machine->targetDealCount == 0;
}

bool AndarBaharMenu::TryToUpdateSegment(bool force) {
  const bool isNew = MultiBetMenuOf::TryToUpdateSegment(force);
  // The draws hold the ranges and chances of one segment, so they are rebuilt with it.
  if (isNew) _draws.emplace(currentSegment(), segmentIndex());
  return isNew;
}

void AndarBaharMenu::ResetGame() {
  // Begun before the base resets, since BeginDeal clears the target count on which IsOptionOpen
  // depends.
  machine->BeginDeal().Forget();
  MultiBetMenuOf::ResetGame();
}

void AndarBaharMenu::OnStateChanged(MultiBetMenuStates state) {
  // A video that was asked for but not played lapses with the round, and its button stops waiting.
  if (state != MultiBetMenuStates::Run && _askedVideo) {
    ControlGroup().ShowWaiting(*_askedVideo, false);
    _askedVideo = nullptr;
  }
  if (state == MultiBetMenuStates::Start) ControlGroup().MakeRoomForRound();
  if (state == MultiBetMenuStates::InBet) ControlGroup().MakeRoomForBetting();
  UpdateRanges();
  UpdateVideoButtons();
}

// The range is lit in which the next card can end the round. Dim are those that can no longer win, and all of them
// while they take no chips.
void AndarBaharMenu::UpdateRanges() {
  // With 6 cards seen and a target of 9 this is 7: a range up to 6 is dim, one from 7 to 10 is
  // lit. The cap by the target keeps the winning range lit after card 9, where the count alone
  // would say 10.
  const int soonestEnd = std::min(machine->HighestCount() + 1, machine->targetDealCount);
  for (size_t i = kFirstRange; i < Bets().size(); ++i) {
    const int last = currentSegment().RangeBets[i - kFirstRange].Max;
    const bool isOut = CanMakeBet() ? !IsOptionOpen(static_cast<int>(i)) : last < soonestEnd;
    Tween::Fade(betButtons[i]->node().GetOrAdd<CanvasGroup>(), isOut ? 0.45f : 1, 0.2s);
    Highlight(*betButtons[i], !CanMakeBet() && Bets()[i].HasWon(soonestEnd), Bets()[i].TotalBet() > 0);
  }
}

// --- A round

// A deal that was stopped goes on to the same end.
Task<> AndarBaharMenu::RunRound(CancellationToken stopped) {
  if (machine->targetDealCount == 0) {
    // Without chips on Andar the draw is made for Bahar, also when only ranges have chips.
    const bool isOnAndar = Bets().front().TotalBet() > 0;
    machine->targetDealCount = _draws->NextCount(isOnAndar ? AndarBaharSide::Andar : AndarBaharSide::Bahar);
  }
  // The target fixes the payout, so the reward is known before the cards are dealt.
  KeepReward(AndarBaharPayoutOf(Bets(), machine->targetDealCount).reward);
  co_await EvenIfItFails(DealCards(stopped));
}

Task<> AndarBaharMenu::DealCards(CancellationToken stopped) {
  while (machine->DealtCardCount() < machine->targetDealCount) {
    UpdateRanges();
    co_await Delay(std::chrono::milliseconds(currentSegment().DealTime), DestroyToken());
    // An even count means that both sides are level. If the video was for a shuffle, the count
    // falls back to 0 and the loop deals again up to the same target.
    if (machine->DealtCardCount() % 2 == 0) co_await PlayAskedVideo();
    // Checked after the video, because that one may have stopped the round.
    if (stopped.cancelled()) co_return;
    // The card is started first and awaited last, so the video buttons already reckon with it
    // while it flies.
    const Task<> card = machine->DealSideCard();
    UpdateVideoButtons();
    co_await card;
  }
}

Task<> AndarBaharMenu::FinishGame() {
  const int count = machine->targetDealCount;
  const AndarBaharPayout payout = AndarBaharPayoutOf(Bets(), count);
  // Any payout counts as won, even one below the total bet.
  const bool isWon = payout.reward > 0;
  for (size_t i = 0; i < Bets().size(); ++i) {
    ShowOutcome(*betButtons[i], HasAndarBaharOptionWon(Bets(), i, count),
                AndarBaharRewardOf(Bets(), i, count));
  }
  machine->ShowMatch(isWon);
  TellEnd(payout.reward);
  co_await Delay(1.5s, DestroyToken());
  // After a loss the amount handed over is the whole bet, marked as not won.
  FinishAndGiveReward(isWon ? payout.reward : TotalBet(), payout.multiplier, isWon);
  co_await Delay(0.5s, DestroyToken());
  ResetGame();
}

// --- Videos: other cards, or the chips back

void AndarBaharMenu::OnShuffleClicked() {
  // While bets are open the middle card is changed right away. During a round the video is only
  // noted, and only once a side card has been dealt.
  if (CanMakeBet()) {
    if (machine->IsReadyToUse()) ChangeMiddleCard().Forget();
  } else if (machine->DealtCardCount() > 0) {
    AskForVideo(ControlGroup().shuffleRewardedVideoBtn);
  }
}

Task<> AndarBaharMenu::ChangeMiddleCard() {
  machine->SetReadyToUse(false);  // who plays meanwhile waits for the new card
  const bool isWatched = co_await ControlGroup().Watch(ControlGroup().shuffleRewardedVideoBtn);
  // Without a full video the old middle card stays, so the table is released again here; otherwise
  // BeginDeal does it.
  if (!isWatched) co_return machine->SetReadyToUse(true);
  const Task<> deal = machine->BeginDeal();
  UpdateButtons();
  UpdateRanges();
  co_await deal;
}

void AndarBaharMenu::AskForVideo(const Ref<BaseRewardedVideoBtn>& button) {
  // The first request holds; another click can't replace it.
  if (_askedVideo) return;
  _askedVideo = button;
  ControlGroup().ShowWaiting(*button, true);
}

Task<> AndarBaharMenu::PlayAskedVideo() {
  if (!_askedVideo) co_return;
  const bool isWatched = co_await ControlGroup().Watch(_askedVideo);
  // Kept until the video is over, so that AskForVideo turns down clicks meanwhile, and cleared
  // before acting on the result.
  const Ref<BaseRewardedVideoBtn> video = std::exchange(_askedVideo, nullptr);
  if (!isWatched) co_return UpdateVideoButtons();
  if (video == ControlGroup().stopRebetRewardedVideoBtn) co_return StopRound();
  co_await machine->CollectSideCards();
}

void AndarBaharMenu::UpdateVideoButtons() {
  // The highest count rather than the present one: collecting the cards doesn't take back what the
  // player has seen, so a stop that was ruled out stays so.
  const int count = machine->HighestCount();
  const bool isDealing = CurrentState() == MultiBetMenuStates::Run && count > 0;
  ControlGroup().SetInGameRewardedButtons(CurrentState() != MultiBetMenuStates::Result,
                                          isDealing && CanStopAndarBahar(Bets(), currentSegment(), count));
}

}  // namespace gems

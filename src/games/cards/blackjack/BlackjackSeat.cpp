/*
 * Keeps the hands of a seat in step with the piles that show them, and takes the seats of a table
 * through a round. Hand i lies on pile i, so a split adds at the end and its undoing takes from
 * there. A pile that changes its size makes the seat lay out the row again. The table begins a
 * round by giving out profiles, the dealer's first, and its Clear empties the seats before it
 * resets the dealer.
 */
#include "games/cards/blackjack/BlackjackSeat.h"

#include <algorithm>

#include "foundation/util/ListExtensions.h"

namespace gems {

void BlackjackSeat::OnCreate() {
  for (const auto& pile : piles) pile->onSizeChanged.Add(*this, &BlackjackSeat::ArrangePiles);
}

void BlackjackSeat::BeginRound(int64_t stake, const BlackjackPlayerProfile& profile) {
  Clear();
  _hands.emplace_back(stake);
  _selector.emplace(profile);
  ShowStakes();
}

// The first pile stays active even without a hand. The hands go first, so that the neighbours
// return to state 0 and ShowEndOfTurn has no moods left to set, just the light to put out.
void BlackjackSeat::Clear() {
  _hands.clear();
  for (const auto& pile : piles) {
    pile->Clear();
    pile->node().SetActive(pile == piles.front());
    pile->node().SetAnchoredX(0);
  }
  ArrangeNeighbours();
  ShowEndOfTurn();
}

// --- Two hands instead of one

Task<> BlackjackSeat::Split(int hand, CancellationToken token) {
  // The hands change before this returns, and the task is that of the passing card. The size of
  // _hands, read before the new hand is added, is the index of its pile: with one hand, pile 1.
  BlackjackHand other = Hand(hand).Split();
  const int moved = other.cards().front();
  BlackjackPile& pile = Pile(static_cast<int>(_hands.size()));
  _hands.push_back(std::move(other));
  pile.node().SetActive(true);
  ShowStakes();
  ArrangeNeighbours();
  return Pile(hand).PassTo(pile, moved, std::move(token));
}

Task<> BlackjackSeat::UndoSplit(int hand, CancellationToken token) {
  const int last = static_cast<int>(_hands.size()) - 1;
  const int moved = Hand(last).cards().front();
  // The other way round than in Split: the card is passed first, and the hand counts it again
  // afterwards.
  co_await Pile(last).PassTo(Pile(hand), moved, token);
  Hand(hand).AddCard(moved);
  _hands.pop_back();
  Pile(last).node().SetActive(false);
  ShowStakes();
  ArrangePiles();
  ArrangeNeighbours();
}

void BlackjackSeat::ArrangeNeighbours() {
  for (const auto& neighbour : neighbours) neighbour->SetState(_hands.size() > 1 ? 1 : 0);
}

// One pile keeps its full size and several get at most 0.8, less if the row would be wider than
// 920. Two piles of 400 could grow to (920 - 40) / 800 = 1.1, so they get 0.8; the row is 680
// wide, starts at -340 and has its centres at -180 and 180.
void BlackjackSeat::ArrangePiles() {
  constexpr float kGap = 40, kLargestOfSeveral = 0.8f, kRoom = 920;
  constexpr Seconds kTime = 0.25s;
  std::vector<Ref<BlackjackPile>> shown;
  std::ranges::copy_if(piles, std::back_inserter(shown),
                       [](const auto& pile) { return pile->node().active(); });
  const float gaps = kGap * static_cast<float>(shown.size() - 1);
  float cards = 0;
  for (const auto& pile : shown) cards += pile->size().x;
  // Without cards there is no width to divide by.
  if (cards <= 0) return;
  const float scale = std::min(shown.size() > 1 ? kLargestOfSeveral : 1, (kRoom - gaps) / cards);

  float left = -(scale * cards + gaps) / 2;
  for (const auto& pile : shown) {
    const float own = scale * pile->size().x;
    pile->SetScale(scale, kTime);
    Tween::MoveX(pile->node(), left + own / 2, kTime, Ease::OutSine);
    left += own + kGap;
  }
}

// --- What the players see

void BlackjackSeat::ShowStakes() {
  if (isDealer) return;
  for (size_t i = 0; i < piles.size(); ++i) {
    i < _hands.size() ? piles[i]->ShowStake(_hands[i].stake()) : piles[i]->HideStake();
  }
}

void BlackjackSeat::ShowTurn(int active) {
  Tween::Fade(turnLight, 0.6f, 0.25s);  // a win is brighter
  for (int i = 0; i < std::ssize(_hands); ++i) {
    // Bust outranks the turn, and a lone hand is not marked, as there is no other to tell it from.
    const BlackjackMood mood = Hand(i).IsBust()    ? BlackjackMood::Bust
                               : _hands.size() < 2 ? BlackjackMood::Neutral
                               : i == active       ? BlackjackMood::Focused
                                                   : BlackjackMood::Waiting;
    Pile(i).SetMood(mood).Forget();
  }
}

void BlackjackSeat::ShowEndOfTurn() {
  Tween::Fade(turnLight, 0, 0.25s);
  for (int i = 0; i < std::ssize(_hands); ++i) {
    Pile(i).SetMood(Hand(i).IsBust() ? BlackjackMood::Bust : BlackjackMood::Neutral).Forget();
  }
}

void BlackjackSeat::ShowResult(int hand, BlackjackHandResult result) {
  // A bust hand keeps the mood that it has.
  if (Hand(hand).IsBust()) return;
  const BlackjackMood mood = result == BlackjackHandResult::Lose   ? BlackjackMood::Lost
                             : result == BlackjackHandResult::Push ? BlackjackMood::Neutral
                                                                   : BlackjackMood::Won;
  Pile(hand).SetMood(mood).Forget();
  if (mood != BlackjackMood::Won) return;
  Tween::Fade(turnLight, 1, 0.12s);
  Tween::PunchScale(turnLight->node(), 0.3f, 0.6s, {.vibrato = 1, .elasticity = 0});
}

// --- The table

std::optional<int> BlackjackTable::DealersOpenCard() const {
  // The hands are asked first, since DealersHand() throws when there are none.
  if (dealerSeat->hands().empty() || DealersHand().cards().empty()) return {};
  return DealersHand().cards().front();
}

std::vector<Ref<BlackjackSeat>> BlackjackTable::ActiveSeats() const {
  std::vector seats(ActivePlayers().begin(), ActivePlayers().end());
  seats.push_back(dealerSeat);
  return seats;
}

void BlackjackTable::FadeCards() {
  for (const auto& card : dealer->dealtCards()) Tween::Fade(card->group, 0, kFade);
  for (const auto& seat : ActiveSeats()) {
    for (const auto& pile : seat->piles) Tween::Fade(pile->notes, 0, kFade);
    Tween::Fade(seat->turnLight, 0, kFade);
  }
}

void BlackjackTable::Clear() {
  for (const auto& seat : playerSeats) seat->Clear();
  dealerSeat->Clear();
  dealer->ResetDealer();
  Tween::Fade(print, 1, kFade);
}

void BlackjackTable::BeginRound(int64_t stake, const std::vector<BlackjackPlayerProfile>& profiles) {
  // Less the dealer's, four profiles give three seats, and the dealer's alone still gives one.
  // There must be at least one profile, as front() is read below.
  _activeCount = std::clamp<size_t>(profiles.size() - 1, 1, playerSeats.size());
  Tween::Fade(print, 0, kFade);
  dealerSeat->BeginRound(stake, profiles.front());
  for (size_t i = 0; i < playerSeats.size(); ++i) {
    const bool isActive = i < _activeCount;
    playerSeats[i]->node().SetActive(isActive);
    if (isActive) {
      playerSeats[i]->BeginRound(stake, ListExtensions::AtNearest(profiles, static_cast<int>(i) + 1));
    }
  }
}

}  // namespace gems

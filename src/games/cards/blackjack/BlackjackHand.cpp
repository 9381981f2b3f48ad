/*
 * Counts hands, tells what may be done with them and compares them with the dealer's. Totals are
 * worked out from the cards at each call, so adding or removing a card leaves nothing to update.
 */
#include "games/cards/blackjack/BlackjackHand.h"

#include <algorithm>

#include "games/cards/deck/Cards.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

int PointsOf(int card) { return std::min(Cards::RankOf(card), Cards::Ten); }

}  // namespace

BlackjackScore BlackjackScore::Of(std::span<const int> cards) {
  constexpr int kMoreForAnAce = 10;
  BlackjackScore score;
  bool hasAce = false;
  for (const int card : cards) {
    score.hard += PointsOf(card);
    hasAce |= Cards::RankOf(card) == Cards::Ace;
  }
  // Ace and 6 have a hard 7 and become 17. With a 9 added the hard total is 16, and as 26 would
  // bust, it stays 16.
  const bool isSoft = hasAce && score.hard + kMoreForAnAce <= kBlackjack;
  score.best = score.hard + (isSoft ? kMoreForAnAce : 0);
  return score;
}

bool BlackjackHand::CanSplit() const {
  // Points are compared, not ranks, so a King and a Ten can be split.
  return IsPair() && !_isSplitHand && PointsOf(_cards[0]) == PointsOf(_cards[1]);
}

void BlackjackHand::RemoveCard(int card) {
  if (const auto found = std::ranges::find(_cards, card); found != _cards.end()) _cards.erase(found);
}

void BlackjackHand::SetDoubled(bool isDoubled) {
  // Without this, a repeated call would change the stake again: 50 becomes 100 once, and 50 again
  // when taken back.
  if (_isDoubled == isDoubled) return;
  _isDoubled = isDoubled;
  _stake = isDoubled ? AddSaturated(_stake, _stake) : _stake / 2;
}

BlackjackHand BlackjackHand::Split() {
  BlackjackHand other(_stake, true);
  other.AddCard(_cards.at(1));
  _cards.erase(_cards.begin() + 1);
  return other;
}

BlackjackHandResult ResultAgainst(const BlackjackHand& dealer, const BlackjackHand& hand) {
  using enum BlackjackHandResult;
  // The order matters: a bust hand loses even if the dealer busts too, and a two-card 21 beats a
  // dealer's 21 of three cards.
  if (hand.IsBust()) return Lose;
  if (hand.IsBlackjack()) return dealer.IsBlackjack() ? Push : Blackjack;
  if (dealer.IsBlackjack()) return Lose;
  if (dealer.IsBust() || hand.BestValue() > dealer.BestValue()) return Win;
  return hand.BestValue() == dealer.BestValue() ? Push : Lose;
}

bool IsDealerAwaited(std::span<const BlackjackHand> hands) {
  return std::ranges::any_of(hands,
                             [](const BlackjackHand& hand) { return !hand.IsBust() && !hand.IsBlackjack(); });
}

}  // namespace gems

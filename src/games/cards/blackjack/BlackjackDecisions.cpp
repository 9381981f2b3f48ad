/*
 * Chooses between hit and stand from the total of a hand, and plays a round out at random to tell
 * what hands would bring as they stand. The playout follows the dealer's own rule and draws only
 * once, so its figure is one sample and not an average.
 */
#include "games/cards/blackjack/BlackjackDecisions.h"

#include "platform/base/Random.h"

namespace gems {
namespace {

constexpr int kEnough = 17;  // for the dealer, and for others without an Ace
constexpr size_t kDealtCards = 2;

bool IsDealerLikelyToBust(std::optional<int> dealersCard) {
  if (!dealersCard) return false;
  const int points = BlackjackScore::Of({&*dealersCard, 1}).hard;
  return points >= 2 && points <= 6;
}

}  // namespace

BlackjackAction DealerDecision(const BlackjackHand& hand) {
  return hand.BestValue() >= kEnough ? BlackjackAction::Stand : BlackjackAction::Hit;
}

// Ace and 6 are a soft 17 and take another card, as 17 is below 18. A hard 12 stands against an
// open 6, but hits against a 10, where 17 is needed.
BlackjackAction BotDecision(const BlackjackHand& hand, std::optional<int> dealersCard) {
  constexpr int kEnoughWithAnAce = 18, kEnoughAgainstAWeakDealer = 12;
  const int enough = hand.Score().IsSoft()               ? kEnoughWithAnAce
                     : IsDealerLikelyToBust(dealersCard) ? kEnoughAgainstAWeakDealer
                                                         : kEnough;
  return !hand.CanHit() || hand.BestValue() >= enough ? BlackjackAction::Stand : BlackjackAction::Hit;
}

int64_t WorthOfStanding(std::vector<BlackjackHand> hands, BlackjackHand dealer, std::vector<int> shoe,
                        const BlackjackRiskModel& risk) {
  // The chosen card is swapped to the end, so that taking it out moves no others.
  const auto draw = [&shoe](BlackjackHand& hand) {
    std::swap(shoe.at(Random::Default().Whole<size_t>(0, shoe.size())), shoe.back());
    hand.AddCard(shoe.back());
    shoe.pop_back();
  };
  for (BlackjackHand& hand : hands) {
    while (hand.cards().size() < kDealtCards) draw(hand);
  }
  while (dealer.cards().size() < kDealtCards) draw(dealer);
  while (IsDealerAwaited(hands) && DealerDecision(dealer) == BlackjackAction::Hit) draw(dealer);

  int64_t worth = 0;
  for (const BlackjackHand& hand : hands) {
    worth = AddSaturated(worth, risk.PayoutOf(hand.stake(), ResultAgainst(dealer, hand)));
  }
  return worth;
}

}  // namespace gems

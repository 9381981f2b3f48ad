#include "games/cards/blackjack/BlackjackCardSelector.h"

#include <algorithm>

#include "foundation/draws/CachedRandomDistribution.h"
#include "foundation/util/EnumerableUtils.h"

namespace gems {
namespace {

// A player is helped to a strong hand, but not before it has two cards. It also helps him when the dealer has to
// draw again or busts.
bool HelpsPlayer(int card, BlackjackHand hand, bool isDealer) {
  constexpr int kStrong = 17;
  const bool isDealt = hand.cards().size() < 2;
  hand.AddCard(card);
  const bool isStrong = hand.BestValue() >= kStrong;
  if (isDealer) return !isStrong || hand.IsBust();
  return !hand.IsBust() && (isStrong || isDealt);
}

int PickFavoring(bool player, std::vector<int> shoe, const BlackjackHand& hand, bool isDealer) {
  const auto others =
      std::ranges::partition(shoe, [&](int card) { return HelpsPlayer(card, hand, isDealer) == player; });
  const std::span wanted(shoe.begin(), others.begin());
  return EnumerableUtils::PickRandom(wanted.empty() ? std::span(shoe) : wanted);
}

}  // namespace

BlackjackCardSelector::BlackjackCardSelector(const BlackjackPlayerProfile& profile)
    : _modes(DistributorCreation::CreateRandomDistribution(profile.ModeProbabilities, 100)),
      _predefined(profile.PredefinedCards) {}

int BlackjackCardSelector::SelectCard(const std::vector<int>& shoe, const BlackjackHand& hand,
                                      bool isDealer) {
  switch (static_cast<BlackjackCardMode>(_modes->GetValue())) {
    case BlackjackCardMode::PlayerFavoring: return PickFavoring(true, shoe, hand, isDealer);
    case BlackjackCardMode::HouseFavoring: return PickFavoring(false, shoe, hand, isDealer);
    case BlackjackCardMode::Predefined: return NextPredefined(shoe);
    default: return EnumerableUtils::PickRandom(shoe);
  }
}

// Those that are no longer in the shoe are left out; after the last one any card comes.
int BlackjackCardSelector::NextPredefined(const std::vector<int>& shoe) {
  while (_nextPredefined < _predefined.size()) {
    const int card = _predefined[_nextPredefined++];
    if (std::ranges::count(shoe, card)) return card;
  }
  return EnumerableUtils::PickRandom(shoe);
}

}  // namespace gems

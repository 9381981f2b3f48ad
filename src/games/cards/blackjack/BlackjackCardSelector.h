#pragma once

#include <memory>
#include <vector>

#include "foundation/draws/RandomDistribution.h"
#include "games/cards/blackjack/BlackjackModel.h"

namespace gems {

enum class BlackjackCardMode : int { Random, PlayerFavoring, HouseFavoring, Predefined };

// Chooses the cards of one seat for one round. How it does so is drawn anew for every card.
class BlackjackCardSelector {
 public:
  explicit BlackjackCardSelector(const BlackjackPlayerProfile& profile);

  // One of those in the shoe, which holds a card as often as it is there.
  int SelectCard(const std::vector<int>& shoe, const BlackjackHand& hand, bool isDealer);

 private:
  int NextPredefined(const std::vector<int>& shoe);

  std::unique_ptr<RandomDistribution> _modes;
  std::vector<int> _predefined;
  size_t _nextPredefined = 0;
};

}  // namespace gems

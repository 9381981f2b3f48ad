#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "games/cards/blackjack/BlackjackModel.h"

namespace gems {

enum class BlackjackAction : int { Hit, Stand, DoubleDown, Split };

// Draws to 16 and stands on every 17.
BlackjackAction DealerDecision(const BlackjackHand& hand);
// Of the others at the table. They look at the dealer's open card, and never double or split.
BlackjackAction BotDecision(const BlackjackHand& hand, std::optional<int> dealersCard);

// What the hands bring if nobody decides anything more. Cards that are still missing, and those that the dealer
// draws, come at random from the rest of the shoe.
int64_t WorthOfStanding(std::vector<BlackjackHand> hands, BlackjackHand dealer, std::vector<int> shoe,
                        const BlackjackRiskModel& risk);

}  // namespace gems

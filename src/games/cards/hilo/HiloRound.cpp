#include "games/cards/hilo/HiloRound.h"

#include <algorithm>

#include "foundation/util/EnumerableUtils.h"

namespace gems {

void HiloRound::Start(const HiloModel& model, const HiloBoardModel& board, int riskIndex) {
  _rtp = model.Rtp;
  _maxProbability = model.MaxProbability;
  _factor = board.Risks.at(riskIndex).MultiplierFactor;
  _guessCount = board.CardCount;
  _rightCount = 0;
  _multiplier = 0;
}

HiloBetModel HiloRound::Offers(int openCard) const {
  return OffersFor(openCard, _rightCount > 0 ? _multiplier * _factor : _factor);
}

// What is reached already, or the share of the stake that the game gives back, is worth as much as the chance
// of the higher multiplier.
bool HiloRound::Draw(const HiloOffer& offer) {
  const float worth = _rightCount > 0 ? _multiplier : _rtp;
  const float chance = std::min(worth / offer.Multiplier, _maxProbability);
  return _draws.GetValue(static_cast<int>(chance * 100)) == 1;
}

HiloGuess HiloRound::Guess(const HiloOffer& offer, int openCard, const std::vector<int>& deck, bool isSure) {
  const bool isDrawnRight = isSure || Draw(offer);
  std::vector<int> fitting = deck;
  std::erase_if(fitting, [&](int card) { return IsRight(offer.Bet, openCard, card) != isDrawnRight; });
  // Where the deck has none that fits the draw, the card decides.
  const int next = EnumerableUtils::PickRandom(fitting.empty() ? deck : fitting);
  if (!IsRight(offer.Bet, openCard, next)) return {HiloOutcome::Wrong, next};
  if (!isDrawnRight) return {HiloOutcome::Undecided, next};
  _multiplier = offer.Multiplier;
  ++_rightCount;
  return {HiloOutcome::Right, next};
}

}  // namespace gems

#include "games/cards/hilo/HiloRound.h"

#include <algorithm>

#include "platform/base/Random.h"

namespace gems {

void HiloRound::Start(const HiloModel& model, const HiloBoardModel& board, int riskIndex) {
  _rtp = model.Rtp;
  _maxProbability = model.MaxProbability;
  _factor = board.Risks.at(static_cast<size_t>(riskIndex)).MultiplierFactor;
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
  const float chance = std::clamp(worth / offer.Multiplier, 0.0f, _maxProbability);
  // There are draws for whole percentages only. Always the lower one would cost those who guess what is
  // unlikely a tenth of their stakes.
  const double percent = 100.0 * static_cast<double>(chance) + Random::Default().Fraction();
  return _draws.GetValue(static_cast<int>(percent)) == 1;
}

void HiloRound::CountRight(const HiloOffer& offer) {
  _multiplier = offer.Multiplier;
  ++_rightCount;
}

}  // namespace gems

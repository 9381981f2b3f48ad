/*
 * Picks a band by its weight from a stored sequence, then a random multiplier within it, and adds
 * what is insured.
 */
#include "games/drop/climb/EndPoints.h"

namespace gems {

EndPoints::EndPoints(const FlightBoardModel& board, std::string key)
    : _bands(board.FlightData), _highest(board.MaxMultiplier) {
  std::vector<float> weights;
  for (const FlightData& band : _bands) weights.push_back(band.WinProbability);
  _sequence = DistributorCreation::CreateCachedRandomDistribution(weights, 1000, std::move(key), 1);
}

float EndPoints::Draw(float insured) {
  const float drawn = _bands.at(_sequence->GetValue()).RandomMultiplier() + insured;
  // Rounding can lift a value over the limit: with a highest of 4.998, 4.996 would become 5.00.
  // Hence the second cap.
  return drawn < _highest ? std::min(ToHundredths(drawn), _highest) : _highest;
}

}  // namespace gems

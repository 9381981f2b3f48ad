#pragma once

#include "foundation/draws/CachedRandomDistribution.h"
#include "games/drop/climb/FlightModel.h"

namespace gems {

// Draws at which multiplier each climb on a board ends: in one of its bands, and not beyond the board. It is in
// hundredths, like the number that climbs there.
class EndPoints {
 public:
  // The sequence is stored under the key, so a restart goes on with it.
  EndPoints(const FlightBoardModel& board, std::string key);

  // An insured climb goes by so much further.
  float Draw(float insured = 0);

 private:
  std::vector<FlightData> _bands;
  float _highest;
  std::unique_ptr<CachedRandomDistribution> _sequence;
};

}  // namespace gems

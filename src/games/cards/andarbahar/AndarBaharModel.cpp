#include "games/cards/andarbahar/AndarBaharModel.h"

#include <stdexcept>

namespace gems {

// Either side can win in each range: it holds odd and even numbers. With 49 cards even the last match is dealt.
void RangeBet::Validate() const {
  if (Min < 1 || Max > 49 || Min >= Max) throw std::runtime_error("an impossible range of cards");
}

void AndarBaharSegmentModel::Validate() const {
  constexpr size_t kSides = 2, kMostRanges = 8;
  if (DealTime < 0 || DealTime > 60'000) throw std::runtime_error("an impossible time for a card");
  if (MultipliersOfSides.size() != kSides) throw std::runtime_error("there are two sides");
  if (RangeBets.size() > kMostRanges) throw std::runtime_error("more ranges than fields");
  float sum = 0;
  for (const RangeBet& range : RangeBets) sum += range.Probability;
  if (!(sum >= 0.9999f)) throw std::runtime_error("ranges that don't add up to 1");
}

}  // namespace gems

/*
 * Checks the dice settings and works out what a bet pays.
 */
#include "games/tables/dice/DiceModel.h"

#include <algorithm>
#include <stdexcept>

#include "platform/data/Amounts.h"

namespace gems {

void DiceBoardModel::Validate() const {
  constexpr int64_t kMostNumbers = 10'000;  // each is a row of the picker
  // Widened before subtracting, so that extreme ends can't overflow an int.
  const int64_t count = int64_t{Max} - Min + 1;
  if (count < 3) throw std::runtime_error("a board without a number between its ends");
  if (count > kMostNumbers) throw std::runtime_error("a board with too many numbers");
}

void DiceModel::Validate() const {
  if (BaseMultiplier <= 0) throw std::runtime_error("a base multiplier that pays nothing");
  if (Boards.empty()) throw std::runtime_error("no boards");
}

float DiceModel::Multiplier(const DiceBoardModel& board, int picked, DiceSide side) const {
  const int winning = board.Winning(std::clamp(picked, board.Min, board.Max), side);
  // With a base of 0.98 on a board from 1 to 100, Under 51 has 50 winning numbers and pays 0.98 *
  // 100 / 50 = 1.96. Under 100 has 99, which comes to less than 1 and so to 0.
  if (winning <= 0) return 0;
  const float multiplier =
      InHundredths(BaseMultiplier * static_cast<float>(board.Count()) / static_cast<float>(winning));
  return multiplier > 1 ? multiplier : 0;
}

}  // namespace gems

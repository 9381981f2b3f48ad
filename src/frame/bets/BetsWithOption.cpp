/*
 * Keeps the chips on one option as a stack and works out its reward from their sum, once the
 * detail held in the variant says that the result wins.
 */
#include "frame/bets/BetsWithOption.h"

#include <numeric>

#include "platform/data/Amounts.h"

namespace gems {

const std::string& BetsWithOption::Name() const {
  // Without the explicit return type the lambda would return a copy, and Name() a reference to a
  // dead temporary.
  return std::visit([](const auto& detail) -> const std::string& { return detail.Name; }, _detail);
}

bool BetsWithOption::HasWon(int result) const {
  return std::visit([result](const auto& detail) { return detail.HasWon(result); }, _detail);
}

int64_t BetsWithOption::GetReward(int result) const {
  return HasWon(result) ? TimesRoundedUp(TotalBet(), _multiplier) : 0;
}

int64_t BetsWithOption::RemoveLastBet() {
  if (_bets.empty()) return 0;
  const int64_t last = _bets.back();
  _bets.pop_back();
  return last;
}

int64_t BetsWithOption::TotalBet() const { return std::accumulate(_bets.begin(), _bets.end(), int64_t{0}); }

}  // namespace gems

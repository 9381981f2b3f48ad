/*
 * Sums rewards, notes the plain one as an open stake until it is paid, and credits a pending one
 * at most once per showing.
 */
#include "frame/popups/RewardArgs.h"

#include <utility>

#include "foundation/events/EconomyEvents.h"
#include "platform/data/Amounts.h"
#include "ui/effects/GemFlight.h"

namespace gems {

int64_t GetRewardValue(const std::vector<ProductItem>& rewards) {
  int64_t sum = 0;
  for (const ProductItem& item : rewards) sum = AddSaturated(sum, item.Value);
  return sum;
}

RewardArgs Promised(RewardArgs args) {
  // A reward with its own CollectReward is not noted, as it doesn't go to the balance.
  if (args.Stake == OpenStakes::Id::None && !args.CollectReward) {
    args.Stake = OpenStakes::Get().Promise(GetRewardValue(args.Rewards), args.Place);
  }
  return args;
}

void PendingReward::Collect(bool isRewarded) {
  // The flag falls before anything is paid, so a second call, even from inside CollectReward, ends
  // here.
  if (!std::exchange(_isPending, false)) return;
  OpenStakes::Get().Close(_args.Stake);
  const int64_t amount = GetRewardValue(isRewarded ? _args.AdRewards : _args.Rewards);
  if (_args.CollectReward) {
    _args.CollectReward(amount);
  } else {
    Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, amount}}, .Place = _args.Place});
  }
  if (amount > 0 && _where) FlyGemsToBalance(*_where);
}

}  // namespace gems

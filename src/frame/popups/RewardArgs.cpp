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

void PendingReward::Keep() {
  if (_args.Stake != OpenStakes::Id::None || _args.CollectReward) return;
  _args.Stake = OpenStakes::Get().Promise(GetRewardValue(_args.Rewards));
}

void PendingReward::Collect(bool isRewarded) {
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

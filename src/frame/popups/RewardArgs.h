#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "foundation/events/Products.h"
#include "frame/stakes/OpenStakes.h"
#include "platform/objects/Node.h"

namespace gems {

// What a popup hands out, once, whichever way the player leaves it.
struct RewardArgs {
  std::vector<ProductItem> Rewards;
  std::vector<ProductItem> AdRewards;  // for a video instead; none: no such offer
  EconomyPlace Place = EconomyPlace::None;
  // Gets the amount instead of the player's balance.
  std::function<void(int64_t)> CollectReward;
  // As what the plain reward is noted until it is paid; who pays closes it.
  OpenStakes::Id Stake = OpenStakes::Id::None;
  std::string Title;  // above one that is no reason to celebrate
};

// The sum, whatever the products are.
int64_t GetRewardValue(const std::vector<ProductItem>& rewards);
// A tenth of what the player has is a large win, and half a million is for everybody.
constexpr bool IsLarge(int64_t reward, int64_t balance) {
  return reward >= std::min<int64_t>(balance / 10, 500'000);
}
// Notes the plain reward, unless it is noted already: an app that is killed pays it at the next start.
RewardArgs Promised(RewardArgs args);

// Credits the plain or the video reward of one showing of a popup, and never a second one. Gems fly from where it
// is shown to the balance.
class PendingReward {
 public:
  void Show(RewardArgs args, Node& where) {
    _args = std::move(args);
    _where = where;
    _isPending = true;
  }
  void Keep() { _args = Promised(std::move(_args)); }
  const RewardArgs& args() const { return _args; }
  bool isPending() const { return _isPending; }
  void Collect(bool isRewarded);
  // Of a popup that was closed without an answer, where the answer is not owed.
  void Drop() { _isPending = false; }

 private:
  RewardArgs _args;
  Ref<Node> _where;
  bool _isPending = false;
};

}  // namespace gems

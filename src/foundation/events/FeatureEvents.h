/*
 * Carries the outcome of the wheel, chest, daily reward and chain features to whoever subscribes
 * to the struct's type. The wheel and chest events hold their ProductItem by value; the other two
 * refer to the item itself, whose class need only be declared here.
 */
#pragma once

#include <string>

#include "foundation/events/Observer.h"
#include "foundation/events/Products.h"

namespace gems {

class DailyRewardItem;
class EndlessChainItem;

struct FortuneWheelEvent {
  static constexpr std::string_view EventName = EventNames::FortuneWheel;
  bool IsRewarded = false;  // paid with a video
  ProductItem Reward;
};

struct LuckyChestEvent {
  static constexpr std::string_view EventName = EventNames::LuckyChest;
  ProductItem Reward;
};

struct DailyRewardClaimedEvent {
  static constexpr std::string_view EventName = EventNames::DailyRewardClaimed;
  Ref<DailyRewardItem> Item;
};

struct EndlessChainItemClaimEvent {
  static constexpr std::string_view EventName = EventNames::EndlessChainItemClaimed;
  Ref<EndlessChainItem> Item;
  std::string ProductId;  // of a step that was bought
};

}  // namespace gems

#pragma once

#include <cstdint>

#include "platform/data/EnumNames.h"

namespace gems {

enum class ProductType : int {
  Gem,           // the balance
  RemoveAds,     // owned when above 0
  SpecialWheel,  // paid spins
  LuckyChest,
};

// The unit of every reward, price and grant.
struct ProductItem {
  gems::ProductType ProductType = gems::ProductType::Gem;
  int64_t Value = 0;

  bool operator==(const ProductItem&) const = default;
  void Visit(auto& f) {
    f("product_type", ProductType);
    f("value", Value);
  }
};

// Where a change of the balance comes from; reaches analytics.
enum class EconomyPlace : int {
  None = -1,
  Play,
  Purchase,
  FortuneWheel,
  Rewarded,
  BonusBar,
  LevelUp,
  Welcome,
  Insurance,
  InsufficientBonusStore,
  InsufficientBalance,
  LuckyChest,
  EndlessChain,
  SpecialWheel,
  DailyReward,
  StreakReward,
};

}  // namespace gems

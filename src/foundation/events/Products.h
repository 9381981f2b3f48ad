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

template <>
struct EnumNames<ProductType> {
  static constexpr std::pair<ProductType, std::string_view> table[] = {
      {ProductType::Gem, "Gem"},
      {ProductType::RemoveAds, "RemoveAds"},
      {ProductType::SpecialWheel, "SpecialWheel"},
      {ProductType::LuckyChest, "LuckyChest"},
  };
};

// The unit of every reward, price and grant.
struct ProductItem {
  gems::ProductType ProductType = gems::ProductType::Gem;
  int64_t Value = 0;

  bool operator==(const ProductItem&) const = default;
  template <typename Fields>
  void Visit(Fields& f) {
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

template <>
struct EnumNames<EconomyPlace> {
  static constexpr std::pair<EconomyPlace, std::string_view> table[] = {
      {EconomyPlace::None, "None"},
      {EconomyPlace::Play, "Play"},
      {EconomyPlace::Purchase, "Purchase"},
      {EconomyPlace::FortuneWheel, "FortuneWheel"},
      {EconomyPlace::Rewarded, "Rewarded"},
      {EconomyPlace::BonusBar, "BonusBar"},
      {EconomyPlace::LevelUp, "LevelUp"},
      {EconomyPlace::Welcome, "Welcome"},
      {EconomyPlace::Insurance, "Insurance"},
      {EconomyPlace::InsufficientBonusStore, "InsufficientBonusStore"},
      {EconomyPlace::InsufficientBalance, "InsufficientBalance"},
      {EconomyPlace::LuckyChest, "LuckyChest"},
      {EconomyPlace::EndlessChain, "EndlessChain"},
      {EconomyPlace::SpecialWheel, "SpecialWheel"},
      {EconomyPlace::DailyReward, "DailyReward"},
      {EconomyPlace::StreakReward, "StreakReward"},
  };
};

}  // namespace gems

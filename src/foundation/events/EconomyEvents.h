#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <vector>

#include "foundation/events/Observer.h"
#include "foundation/events/Products.h"
#include "platform/data/Json.h"

namespace gems {

// One change of what the player owns.
struct InventoryTransaction {
  enum class OperationType : int { Add, Subtract };

  OperationType Operation = OperationType::Add;
  gems::ProductType ProductType = gems::ProductType::Gem;
  int64_t Amount = 0;
  int64_t UnixTimestamp = 0;  // seconds

  bool operator==(const InventoryTransaction&) const = default;
};

// The request to credit products, whatever they come from.
struct GemPurchasedEvent {
  static constexpr std::string_view EventName = EventNames::GemPurchased;
  std::vector<ProductItem> Items;
  EconomyPlace Place = EconomyPlace::None;
  std::string ProductId;  // the purchase that this hands over, where the store's list has no goods for it
};

// The request to debit products. Nobody refuses it: whoever raises it has checked the balance.
struct GemSpentEvent {
  static constexpr std::string_view EventName = EventNames::GemSpent;
  std::vector<ProductItem> Items;
  EconomyPlace Place = EconomyPlace::None;
};

// The changes that a batch has just made.
struct InventoryUpdateEvent {
  static constexpr std::string_view EventName = EventNames::InventoryUpdate;
  std::vector<InventoryTransaction> Transactions;
  AnyEvent Reason;
  EconomyPlace Place = EconomyPlace::None;

  std::string_view ReasonName() const { return Reason.EventName(); }
  bool ContainsProduct(ProductType productType) const {
    for (const InventoryTransaction& transaction : Transactions) {
      if (transaction.ProductType == productType) return true;
    }
    return false;
  }
};

struct BalanceChangedEvent {
  static constexpr std::string_view EventName = EventNames::BalanceChange;
  int64_t Amount = 0;  // a credit is positive, a debit negative
};

// The request to change one value of the player's data. The profile hears it first, so everybody after it
// already reads the new value.
struct PlayerDataUpdateRequestEvent {
  static constexpr std::string_view EventName = EventNames::PlayerDataUpdateRequest;
  std::string Key;
  Json Value;

  bool ContainsKeys(std::initializer_list<std::string_view> keys) const {
    for (std::string_view key : keys) {
      if (key == Key) return true;
    }
    return false;
  }
};

struct PurchaseCompletedEvent {
  static constexpr std::string_view EventName = EventNames::PurchaseCompleted;
  std::string ProductId;
  bool IsSuccess = false;
  std::string FailedReason;  // empty on success
};

struct SpecialWheelSpanEvent {
  static constexpr std::string_view EventName = EventNames::SpecialWheelSpan;
};

struct LeaderboardResetEvent {
  static constexpr std::string_view EventName = EventNames::LeaderboardReset;
  std::string VersionId;  // now in force
};

struct LeaderboardScoreChangedEvent {
  static constexpr std::string_view EventName = EventNames::LeaderboardScoreChanged;
};

}  // namespace gems

/*
 * Changes to the player's amounts are gathered in a builder as transactions, and Execute applies
 * them in order to the map of owned products and then raises the whole batch as one event. Load
 * fills that map from the stored document and Save writes it back. Execute itself stores nothing,
 * so a change lasts only once Save has run.
 */
#include "shell/profile/PrefsInventoryService.h"

#include "foundation/util/DateUtils.h"
#include "platform/base/Log.h"
#include "platform/data/Amounts.h"
#include "platform/data/Records.h"

namespace gems {

using Operation = InventoryTransaction::OperationType;

InventoryOperationBuilder& InventoryOperationBuilder::AddItems(const std::vector<ProductItem>& items) {
  return Append(Operation::Add, items);
}

InventoryOperationBuilder& InventoryOperationBuilder::SubtractItems(const std::vector<ProductItem>& items) {
  return Append(Operation::Subtract, items);
}

InventoryOperationBuilder& InventoryOperationBuilder::Append(Operation operation,
                                                             const std::vector<ProductItem>& items) {
  for (const ProductItem& item : items) {
    // A batch made up of such items stays empty, so Execute returns false and raises no event.
    if (item.Value < 1) continue;
    _update.Transactions.push_back({.Operation = operation,
                                    .ProductType = item.ProductType,
                                    .Amount = item.Value,
                                    .UnixTimestamp = DateUtils::CurrentUTCTimeToSecond()});
  }
  return *this;
}

InventoryOperationBuilder& InventoryOperationBuilder::WithReason(AnyEvent reason) {
  _update.Reason = std::move(reason);
  return *this;
}

InventoryOperationBuilder& InventoryOperationBuilder::WithPlace(EconomyPlace place) {
  _update.Place = place;
  return *this;
}

bool InventoryOperationBuilder::Execute() {
  if (_update.Transactions.empty()) return false;
  auto& owned = _inventory._ownedProducts;
  for (const InventoryTransaction& transaction : _update.Transactions) {
    const bool adds = transaction.Operation == Operation::Add;
    // Ownership is checked when each transaction has its turn, so an Add makes a later Subtract of
    // the same product in the batch valid. An entry with the amount 0 still counts as owned.
    if (!adds && !owned.contains(transaction.ProductType)) {
      LogError("User does not own product {}", NameOf(transaction.ProductType));
      return false;
    }
    // A product that is new to the map starts at 0 here, so adding 5 gives 5.
    int64_t& amount = owned[transaction.ProductType];
    amount = adds ? AddSaturated(amount, transaction.Amount) : SubtractSaturated(amount, transaction.Amount);
  }
  Raise(_update);
  return true;
}

void PrefsInventoryService::Load() {
  _document.Load([this](const std::string& name, const Json& item) {
    const auto productType = FromName<ProductType>(name);
    // An unknown name is passed over without a throw, so it doesn't count as damage, and the next
    // Save writes the document without it.
    if (!productType) return;
    if (!item.Find("value")) throw JsonError(name + " has lost its amount");  // else it would read as 0
    _ownedProducts[*productType] = FromJsonValue<ProductItem>(item).Value;
  });
}

void PrefsInventoryService::Save() {
  Json::Object members;
  for (const auto& [productType, amount] : _ownedProducts) {
    members.push_back({std::string(NameOf(productType)), ToJsonValue(ProductItem{productType, amount})});
  }
  _document.Save(std::move(members));
}

int64_t PrefsInventoryService::GetProductValue(ProductType productType) const {
  // A result of 0 can mean an entry of 0 or none at all; Owns tells them apart.
  const auto owned = _ownedProducts.find(productType);
  return owned == _ownedProducts.end() ? 0 : owned->second;
}

}  // namespace gems

#pragma once

#include <map>
#include <vector>

#include "foundation/events/EconomyEvents.h"
#include "shell/profile/StoredDocument.h"

namespace gems {

class PrefsInventoryService;

// One batch of changes: inventory.CreateOperation().AddItems(items).WithReason(event).Execute().
class InventoryOperationBuilder {
 public:
  explicit InventoryOperationBuilder(PrefsInventoryService& inventory) : _inventory(inventory) {}

  // Items of 0 or less are skipped.
  InventoryOperationBuilder& AddItems(const std::vector<ProductItem>& items);
  InventoryOperationBuilder& SubtractItems(const std::vector<ProductItem>& items);
  InventoryOperationBuilder& WithReason(AnyEvent reason);
  InventoryOperationBuilder& WithPlace(EconomyPlace place);

  // Applies the batch and announces it before it returns. False when nothing was to be done, or when it ended
  // at something the player never owned; what came before that stays applied.
  bool Execute();

 private:
  InventoryOperationBuilder& Append(InventoryTransaction::OperationType operation,
                                    const std::vector<ProductItem>& items);

  PrefsInventoryService& _inventory;
  InventoryUpdateEvent _update{.Place = EconomyPlace::Play};
};

// What the player owns. Amounts may fall below 0: who spends has checked the balance.
class PrefsInventoryService : public Object {
 public:
  void Load();
  void Save();

  bool Owns(ProductType productType) const { return _ownedProducts.contains(productType); }
  int64_t GetProductValue(ProductType productType) const;
  InventoryOperationBuilder CreateOperation() { return InventoryOperationBuilder(*this); }

 private:
  friend class InventoryOperationBuilder;

  std::map<ProductType, int64_t> _ownedProducts;
  StoredDocument _document{"owned_products"};
};

}  // namespace gems

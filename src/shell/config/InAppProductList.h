#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/events/Products.h"
#include "platform/data/EnumNames.h"

namespace gems {

// The screens that sell something. The names are data: products list them.
enum class ProductPlaces : int { store, remove_ads, special_wheel };

struct InAppProduct {
  std::string ProductId;           // in the phone's app store
  std::vector<ProductItem> Items;  // what a purchase grants
  std::vector<std::string> Places;
  int MorePercentage = 0;  // "+20%" on its tile, when above 0

  // As the app store has it; empty until its catalogue is loaded.
  std::string Price() const;

  bool operator==(const InAppProduct&) const = default;
  void Visit(auto& f) {
    f("productId", ProductId);
    f("items", Items);
    f("places", Places);
    f("more", MorePercentage);
  }
};

// The store's free tile, for a video.
struct StoreRewardedItemModel {
  int Order = 0;  // among the tiles
  ProductItem Item;

  void Visit(auto& f) {
    f("order", Order);
    f("item", Item);
  }
};

struct InAppProductList {
  std::vector<InAppProduct> Products;
  std::optional<StoreRewardedItemModel> Rewarded;

  std::vector<InAppProduct> GetProductsByPlace(ProductPlaces place) const;
  // None when there is no such product.
  const InAppProduct* GetProductById(std::string_view productId) const;

  void Visit(auto& f) {
    f("products", Products);
    f("rewarded", Rewarded);
  }
};

}  // namespace gems

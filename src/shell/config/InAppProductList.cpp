#include "shell/config/InAppProductList.h"

#include <algorithm>

namespace gems {

std::vector<InAppProduct> InAppProductList::GetProductsByPlace(ProductPlaces place) const {
  std::vector<InAppProduct> offered;
  for (const InAppProduct& product : Products) {
    if (std::ranges::find(product.Places, NameOf(place)) != product.Places.end()) offered.push_back(product);
  }
  return offered;
}

const InAppProduct* InAppProductList::GetProductById(std::string_view productId) const {
  const auto found = std::ranges::find(Products, productId, &InAppProduct::ProductId);
  return found == Products.end() ? nullptr : &*found;
}

}  // namespace gems

/*
 * Looks up products in the configured list by screen or id, and asks the purchase service for the
 * price, which the list doesn't hold.
 */
#include "shell/config/InAppProductList.h"

#include <algorithm>

#include "platform/data/Format.h"
#include "platform/services/PurchaseService.h"

namespace gems {

std::string InAppProduct::Price() const {
  const IAPProductTemplate* offer = PurchaseService::Get().FindProduct(ProductId);
  return offer ? Format("{0} {1}", offer->Price, offer->CurrencyCode) : "";
}

std::vector<InAppProduct> InAppProductList::GetProductsByPlace(ProductPlaces place) const {
  std::vector<InAppProduct> offered;
  for (const InAppProduct& product : Products) {
    // Places are compared as text, so a name that matches no enumerator is never offered.
    if (std::ranges::find(product.Places, NameOf(place)) != product.Places.end()) offered.push_back(product);
  }
  return offered;
}

// The result points into Products and is valid only while that list stays unchanged.
const InAppProduct* InAppProductList::GetProductById(std::string_view productId) const {
  const auto found = std::ranges::find(Products, productId, &InAppProduct::ProductId);
  return found == Products.end() ? nullptr : &*found;
}

}  // namespace gems

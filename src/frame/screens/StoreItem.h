#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "shell/config/InAppProductList.h"

namespace gems {

struct PurchaseCompletedEvent;

// A product that can be bought for money.
class StoreItem : public TarvoBehaviour {
 public:
  Ref<Text> diamondTxt;  // how many gems
  // What follows may be missing.
  Ref<Text> priceText, moreText;
  Ref<Node> moreLabel;  // around `moreText`
  Ref<Image> picture;   // the more gems, the richer
  std::string moreLabelKey = "PRODUCT.MORE_LABEL";

  const InAppProduct& Product() const { return _product; }
  void SetProduct(InAppProduct product);

  void OnPurchaseBtnClicked();

  void OnEnable() override;

 private:
  void UpdateMoreLabel();
  void OnPurchaseCompleted(const PurchaseCompletedEvent& purchase);

  InAppProduct _product;
};

// The one that offers the most on top.
class BestStoreItem : public StoreItem {};

void BuildStoreItem(Node& tile);
void BuildBestStoreItem(Node& tile);
// With the price as the button to press.
void BuildRemoveAdsItem(Node& tile);

}  // namespace gems

#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "frame/screens/StoreItem.h"

namespace gems {

struct RewardedVideoCompleteEvent;

// The store's free tile: a video pays what is on it.
class RewardedStoreItem : public TarvoBehaviour {
 public:
  Ref<Text> productText;

  void SetProduct(const ProductItem& product);

  void OnEnable() override;

 private:
  void OnVideoCompleted(const RewardedVideoCompleteEvent& video);

  ProductItem _product;
};

// Fills a list with the products that its screen sells, each time it is shown.
class StoreItemLoader : public TarvoBehaviour {
 public:
  Ref<StoreItem> storeItemTemplate;
  // For the product with the highest bonus; may be missing, as the next one.
  Ref<BestStoreItem> bestItemTemplate;
  Ref<RewardedStoreItem> rewardedStoreItemTemplate;
  ProductPlaces productPlace = ProductPlaces::store;
  Ref<Node> contentParent;
  int initialPoolSize = 3;

  void OnCreate() override;
  void OnEnable() override;

 private:
  void ShowRewardedItem();

  ObjectPool<StoreItem> _itemPool;
  Ref<RewardedStoreItem> _rewardedItem;
};

void BuildRewardedStoreItem(Node& tile);

}  // namespace gems

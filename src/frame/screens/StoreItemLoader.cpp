/*
 * Fills a list with tiles whenever it is switched on: one for each product of its place, and in
 * the store a free one if the configuration offers it. Product tiles come from a pool and are
 * handed out anew each time, while the free tile is cloned at first need and from then on shown or
 * hidden. Sibling indexes set the order, products first, then the free tile among them. That tile
 * waits for its own video, leaves the store and opens the reward screen.
 */
#include "frame/screens/StoreItemLoader.h"

#include <algorithm>
#include <limits>

#include "foundation/events/PlayEvents.h"
#include "foundation/util/StringUtils.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/popups/RewardArgs.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/menus/BaseMenu.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"

namespace gems {

// --- For a video

void RewardedStoreItem::SetProduct(const ProductItem& product) {
  _product = product;
  productText->SetText(StringUtils::ToDotNumber(product.Value));
}

void RewardedStoreItem::OnEnable() { Subscribe(&RewardedStoreItem::OnVideoCompleted); }

void RewardedStoreItem::OnVideoCompleted(const RewardedVideoCompleteEvent& video) {
  // Videos watched elsewhere end here as well. The place must stay the one that
  // BuildRewardedStoreItem gives to the button.
  if (!video.Args.IsSuccess() || video.Args.Place != NameOf(AdPlaces::store_rewarded_video)) return;
  GetInParents<BaseMenu>()->ReturnPreviousMenu();
  MenuManager::Navigate(MenuType::RewardCollect,
                        Promised({.Rewards = {_product}, .Place = EconomyPlace::Rewarded}));
}

// --- For money

void StoreItemLoader::OnCreate() {
  constexpr int kNoLimit = std::numeric_limits<int>::max();
  std::vector<PoolItem<StoreItem>> tiles{{storeItemTemplate, contentParent, initialPoolSize, kNoLimit}};
  // One product at most is the best, so one such tile is enough, and none is made ahead.
  if (bestItemTemplate) tiles.push_back({bestItemTemplate, contentParent, 0, 1});
  _itemPool = ObjectPool<StoreItem>(tiles);
}

void StoreItemLoader::OnEnable() {
  // Takes back the tiles of the last showing before new ones are handed out.
  _itemPool.ResetPool();
  const auto products = Configs()->ProductList.GetProductsByPlace(productPlace);
  // Of equal bonuses the first wins: with 0, 20 and 20 the second product is the best. An empty
  // list gives its end, and the loop below does not run.
  const auto best = std::ranges::max_element(products, {}, &InAppProduct::MorePercentage);
  for (auto product = products.begin(); product != products.end(); ++product) {
    // If no product has a bonus, none stands out and all get ordinary tiles.
    const bool isBest = bestItemTemplate && product == best && product->MorePercentage > 0;
    StoreItem& tile = isBest ? *_itemPool.GetObject<BestStoreItem>() : *_itemPool.GetObject();
    tile.SetProduct(*product);
    // A reused tile may stand anywhere in the list, so each is moved to its product's position.
    // The best one gets no place at the top.
    tile.node().SetSiblingIndex(static_cast<int>(product - products.begin()));
  }
  ShowRewardedItem();
}

void StoreItemLoader::ShowRewardedItem() {
  const auto& offer = Configs()->ProductList.Rewarded;
  // Other places never have the free tile, so their loaders can do without its template.
  const bool isOffered = productPlace == ProductPlaces::store && offer;
  if (isOffered && !_rewardedItem) {
    _rewardedItem = Clone(rewardedStoreItemTemplate->node(), contentParent.get())->Get<RewardedStoreItem>();
  }
  if (!_rewardedItem) return;
  if (isOffered) {
    _rewardedItem->SetProduct(offer->Item);
    // Comes after the products have their places: an order of 1 puts the free tile between the
    // first product and the second.
    _rewardedItem->node().SetSiblingIndex(offer->Order);
  }
  // Also hides a tile from an earlier showing once the offer is gone.
  _rewardedItem->node().SetActive(isOffered);
}

// --- The tile

void BuildRewardedStoreItem(Node& tile) {
  tile.SetPlace(Place{.size = {Spots::Width, 164}});
  Dress(tile, 42, Bodies::Row);
  auto& item = tile.Add<RewardedStoreItem>();
  Glow(tile, Place::Left({-14, 0}, {220, 180}), Warm::Deep.WithAlpha(0.6f));
  Picture(tile, Place::Left({14, 0}, {164, 148}), "art/pack-1");
  Label(tile, Place::TopLeft({194, -24}, {520, 64}), Localized("STORE.FREE_GEMS"),
        Type::Row.Sized(58).Left());
  Node& amount = tile.AddChild("Amount", Place::BottomLeft({194, 24}, {520, 48}));
  Gem(amount, Place::Left({}, {40, 40}));
  item.productText = Label(amount, Place::Left({50, 0}, {460, 48}), {}, Type::Body.Sized(42).Left());
  auto& video = Video(tile, Place::Right({-24, 0}, {270, 106}), Localized("STORE.WATCH"));
  AddRewardedVideo(video, AdPlaces::store_rewarded_video);
}

}  // namespace gems

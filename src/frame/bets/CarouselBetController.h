#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "frame/bets/BetCarouselItem.h"
#include "frame/bets/BetControllerBase.h"
#include "platform/controls/ScrollView.h"

namespace gems {

// Shows the bets as a row of chips to tap, for tables on which such chips are placed.
class CarouselBetController : public BetControllerBase {
 public:
  Ref<ScrollView> scrollRect;
  Ref<BetCarouselItem> itemTemplate;
  std::vector<Sprite> betSprites;  // from the lowest bet on; further bets begin again with the first
  Seconds scrollDuration = 0.35s;

  const std::vector<Ref<BetCarouselItem>>& Items() const { return _items; }
  // None without bets.
  BetCarouselItem* SelectedChip() const;
  std::vector<Sprite> SpritesOf(const std::vector<int64_t>& chips) const;

 protected:
  void PrepareItems(int selectedIndex) override;
  void OnBetIndexChanged(int index) override;
  void ApplyView() override;

 private:
  const Sprite& SpriteOf(size_t bet) const { return betSprites[bet % betSprites.size()]; }
  float ScrollPositionOf(int index) const;

  ObjectPool<BetCarouselItem> _pool;
  std::vector<Ref<BetCarouselItem>> _items;
};

}  // namespace gems

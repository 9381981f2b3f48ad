/*
 * Fills a scrolling row with one pooled item for each bet and moves it to the selected one.
 * PrepareItems builds the items in the order of bets(), so that one index serves for both;
 * SelectedChip and the scroll position rest on this.
 */
#include "frame/bets/CarouselBetController.h"

#include <algorithm>

#include "platform/canvas/Layout.h"

namespace gems {

void CarouselBetController::PrepareItems(int selectedIndex) {
  if (!_pool) _pool = ObjectPool(itemTemplate, *scrollRect->content, 5, 50);
  _pool.ResetPool();
  _items.clear();
  for (size_t i = 0; i < bets().size(); ++i) {
    BetCarouselItem& item = *_pool.GetObject();
    item.Setup(static_cast<int>(i), bets()[i], SpriteOf(i), pagingController);
    _items.emplace_back(item);
  }
  // The content needs its new width before a normalized position can point to the right chip.
  RefreshLayout(*scrollRect->content);
  scrollRect->Stop();
  scrollRect->SetNormalizedX(ScrollPositionOf(selectedIndex));
}

void CarouselBetController::OnBetIndexChanged(int index) {
  scrollRect->Stop();
  BetControllerBase::OnBetIndexChanged(index);
  Tween::ScrollX(scrollRect, ScrollPositionOf(index), scrollDuration, Ease::InOutSine);
}

void CarouselBetController::ApplyView() {
  for (const auto& item : _items) item->SetSelected(item == SelectedChip());
  BetControllerBase::ApplyView();
}

float CarouselBetController::ScrollPositionOf(int index) const {
  // Of five bets, index 1 lies at 0.25. A single bet would divide by zero.
  return bets().size() < 2 ? 0 : static_cast<float>(index) / static_cast<float>(bets().size() - 1);
}

BetCarouselItem* CarouselBetController::SelectedChip() const {
  // A negative index becomes a huge one here, so the one comparison rules out both ends.
  const auto index = static_cast<size_t>(SelectedBetIndex());
  return index < _items.size() ? _items[index].get() : nullptr;
}

std::vector<Sprite> CarouselBetController::SpritesOf(const std::vector<int64_t>& chips) const {
  std::vector<Sprite> sprites;
  for (const int64_t chip : chips) {
    // For a chip that is not among the bets the index is bets().size(), which SpriteOf wraps like
    // any other.
    sprites.push_back(SpriteOf(static_cast<size_t>(std::ranges::find(bets(), chip) - bets().begin())));
  }
  return sprites;
}

}  // namespace gems

#include "frame/bets/CarouselBetController.h"

#include <numeric>

#include "frame/bets/BetUtils.h"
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
  return bets().size() < 2 ? 0 : static_cast<float>(index) / static_cast<float>(bets().size() - 1);
}

BetCarouselItem* CarouselBetController::SelectedChip() const {
  const auto index = static_cast<size_t>(SelectedBetIndex());
  return index < _items.size() ? _items[index].get() : nullptr;
}

std::vector<Sprite> CarouselBetController::GetChipSprites(int64_t total) const {
  constexpr int kMostAside = 10;
  const std::vector<size_t> order = BetUtils::LargestFirst(bets());
  std::vector<int64_t> counts = BetUtils::Distribute(bets(), total);
  const auto worth = [&] {
    return std::inner_product(counts.begin(), counts.end(), bets().begin(), int64_t{0});
  };
  // 60 is three times 20, not 50 and a rest: some of the smallest are put aside until nothing is left over.
  for (int aside = 1; aside <= kMostAside && worth() < total; ++aside) {
    counts = BetUtils::Distribute(bets(), total - aside * bets()[order.back()]);
    counts[order.back()] += aside;
  }
  std::vector<Sprite> chips;
  for (const size_t i : order) {
    chips.insert(chips.end(), static_cast<size_t>(counts[i]), SpriteOf(i));
  }
  return chips;
}

}  // namespace gems

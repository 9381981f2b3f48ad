#pragma once

#include "foundation/events/Products.h"
#include "foundation/layout/RectTransformUtils.h"
#include "foundation/pooling/ObjectPool.h"
#include "games/specialty/scratch/ScratchCat.h"
#include "games/specialty/scratch/ScratchDraws.h"
#include "games/specialty/scratch/ScratchHand.h"
#include "games/specialty/scratch/ScratchItem.h"
#include "games/specialty/scratch/SwipeCard.h"
#include "games/specialty/scratch/mask/ScratchItemTracker.h"
#include "ui/items/SwapImage.h"

namespace gems {

// Amounts under foil. The card is over when the winning ones can be seen, or all of them when there are none.
class TarvoScratchCard : public Component {
 public:
  Ref<ScratchItem> itemTemplate;
  Ref<GridLayout> gridLayoutGroup;
  Ref<ScratchCardMaskUI> scratchMask;
  Ref<CanvasGroup> scratchCanvasGroup;  // the foil
  Ref<SwapImage> swapImage;
  Ref<Text> goal;  // above the foil
  Ref<SwipeCard> swipeCard;
  Ref<ScratchHand> hand;
  Ref<CanvasGroup> warmth;  // of what has come to light
  Ref<ScratchCat> cat;

  // A new one. Its foil is locked.
  void Setup(ScratchDraw draw, int64_t betAmount);
  // The amounts go with it.
  void ChangeBet(int64_t betAmount);

  bool IsWinning() const { return _draw.item.IsWinning(); }
  ProductItem Reward() const { return Pays(_draw.item.Multiplier); }
  ProductItem AdReward() const { return Pays(_draw.item.RewardedMultiplier); }

  bool IsOver() const;
  // The rest of the foil goes, and what counts stands out.
  Task<> ShowResult();

  void ShowHow(int loopCount) { hand->Show(_division.rows, loopCount); }
  void ScratchByHand() { hand->Scratch(_division.rows); }

  void OnCreate() override;
  void OnRectChanged() override { FitAmounts(); }

 private:
  void FitAmounts();
  ProductItem Pays(float multiplier) const;
  void OnPressed();
  void OnRubbed(Vec2 at);
  void OnProgress();
  void GreetMatches(int index);
  bool IsRevealed(int index) const { return _tracker.IsCellRevealed(index); }
  bool IsWinner(int index) const { return IsWinning() && MultiplierOf(index) == _draw.item.Multiplier; }
  float MultiplierOf(int index) const { return _draw.multipliers.at(index); }
  int ItemCount() const { return static_cast<int>(_items.size()); }

  ScratchDraw _draw;
  int64_t _betAmount = 0;
  RectTransformUtils::Division _division{};
  ObjectPool<ScratchItem> _pool;
  std::vector<Ref<ScratchItem>> _items;
  ScratchItemTracker _tracker;
};

}  // namespace gems

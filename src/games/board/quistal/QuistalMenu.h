#pragma once

#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/board/quistal/BubbleMachine.h"
#include "games/board/quistal/Puffer.h"
#include "platform/canvas/Canvas.h"
#include "ui/effects/BubbleVFX.h"
#include "ui/effects/VFXSpawner.h"
#include "ui/theme/Frames.h"

namespace gems {

// Bubbles rise, each with what it would pay. Every tap on one is a bet: it pops, or it only wobbles.
class QuistalMenu
    : public BaseMainMenuSegmented<BubbleModel, BubbleSegmentModel, GameControlGroup, BubbleMachine> {
 public:
  Ref<VFXSpawner> effectCreator;  // the words
  Ref<VFXSpawner> amountCreator;
  Ref<Canvas> wordCanvas;  // around both
  Ref<Puffer> puffer;

  // What has no bubble of its own, such as a hint, taps the front-most one.
  bool Play(bool isRewarded) override;

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::None; }
  int RiskOptionCount() override { return static_cast<int>(currentSegment().ModelsByRisk.size()); }
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(Boards(), &BubbleBoardModel::MaxMultiplier, "X{0}");
  }
  void UpdateBoard() override;

  void OnCreate() override;

 private:
  const std::vector<BubbleBoardModel>& Boards();
  void OnTryToPopBubble(Bubble& bubble) { Tap(bubble); }
  bool Tap(Bubble& bubble);
  void ShowPrize(const Bubble& popped, int64_t won);
  Task<> PlayPopEffect(BubbleVFX::Praise praise);
  void OnMenuChanged(const struct MenuChangedEvent& change);
};

}  // namespace gems

/*
 * Ties the chips of a betting table to its undo button and to the effect of a chip flying to the
 * table. The sprites and the chip in hand are asked of the panel's bet controller, so it must be
 * set before either is needed.
 */
#include "frame/bets/BetGameControlGroup.h"

#include "frame/controls/ControlPanel.h"

namespace gems {
namespace {

// The cast is unchecked: betController has to be a CarouselBetController.
const CarouselBetController& ChipsOf(const BetGameControlGroup& panel) {
  return static_cast<const CarouselBetController&>(*panel.betController);
}

}  // namespace

std::vector<Sprite> BetGameControlGroup::SpritesOf(const std::vector<int64_t>& chips) const {
  return ChipsOf(*this).SpritesOf(chips);
}

void BetGameControlGroup::UpdateTableButtons(bool hasBet, bool isBetting) {
  GameControlGroup::UpdateTableButtons(hasBet, isBetting);
  undoButton->interactable = hasBet && isBetting;
}

void BetGameControlGroup::PlayBetChipAnimation(const Ref<Node>& to) const {
  const BetCarouselItem* chip = ChipsOf(*this).SelectedChip();
  if (!chip) return;
  chipEffects->Spawn<GemVFX>()
      ->SetupAttract({.from = chip->ChipWorldPosition(),
                      .attractor = to,
                      .sprite = chip->ChipSprite(),
                      .mode = GemAttractMode::Direct,
                      .startScale = {0.6f, 0.6f}})
      .Play();
}

void BetChipsWithUndo(BetGameControlGroup& panel, const Place& place) {
  constexpr float kUndoWidth = 118;
  CarouselBetController& bets = BetChips(panel, place);
  // The row ends 142 before the right edge. The button takes 118 and an inset of 8 there, which
  // leaves 16 between them.
  bets.scrollRect->node().SetPlace(Stretch{.left = 16, .right = kUndoWidth + 24});
  panel.undoButton = Plain(bets.node(), Place::Right({-8, 4}, {kUndoWidth, place.size.y - 28}),
                           {.icon = "art/cards/i-undo"});
}

}  // namespace gems

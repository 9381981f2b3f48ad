#pragma once

#include "frame/controls/GameControlGroup.h"
#include "ui/effects/VFXSpawner.h"

namespace gems {

// Of the games with a betting table: the player takes a chip here, places it there, and may take it back.
class BetGameControlGroup : public GameControlGroup {
 public:
  Ref<Button> undoButton;
  Ref<VFXSpawner> chipEffects;  // above the table

  std::vector<Sprite> SpritesOf(const std::vector<int64_t>& chips) const;
  void UpdateTableButtons(bool hasBet, bool isBetting) override;
  // From the row of chips to the table.
  void PlayBetChipAnimation(const Ref<Node>& to) const;
};

// The chips to choose from, with the undo button at their end.
void BetChipsWithUndo(BetGameControlGroup& panel, const Place& place);

}  // namespace gems

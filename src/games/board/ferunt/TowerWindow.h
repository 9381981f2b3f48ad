#pragma once

#include "games/board/cells/Cell.h"
#include "platform/tween/Tween.h"

namespace gems {

// A window is dark until the climber's lamp reaches its row.
class TowerWindowAnimator : public BaseCellAnimator {
 public:
  Ref<CanvasGroup> lit;
  Ref<Node> open;
  Ref<CanvasGroup> openGroup, content;
  Ref<CanvasGroup> found;  // the light in a window that the player has opened

  Task<> PlayAnimation(const Cell& cell, Cell::State state) override;
  void ResetAnimator() override;
  void GoOut() override;

 private:
  Task<> Open(const Cell& cell);
};

// A bomb that the climber was saved from, as large as its parent.
void BuildCaughtBomb(Node& node);
void BuildTowerWindow(Node& node);

}  // namespace gems

#pragma once

#include "games/board/cells/Cell.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Panel.h"
#include "platform/tween/Tween.h"

namespace gems {

// Light from the cell that the player has just opened, over its neighbours.
class RevealLight : public Component {
 public:
  Ref<Image> rays;
  Ref<Panel> warm, cool;

  void ShowGem(const Node& cell);
  void ShowBomb(const Node& cell);

 private:
  void MoveTo(const Node& cell);
};
RevealLight& AddRevealLight(Node& parent);

// A tile is pressed down and gives way to what lay under it.
class MineCellAnimator : public BaseCellAnimator {
 public:
  Ref<Node> body, tile, open, content;
  Ref<CanvasGroup> openGroup;
  Ref<Panel> glow;  // over the tile
  Ref<RevealLight> light;
  Ref<Node> gem, gemGlow;

  // The tile lights up for a moment.
  void Blink(Seconds delay);
  // The gem that was found there.
  void Leap(Seconds delay);
  Task<> PlayAnimation(const Cell& cell, Cell::State state) override;
  void ResetAnimator() override;
  void GoOut() override;

 private:
  void Greet(const Cell& cell);

  Tween _reveal;
};

// A mine that the player was saved from, as large as its parent.
void BuildCaughtMine(Node& node);
void BuildMineCell(Node& node, Ref<RevealLight> light);

}  // namespace gems

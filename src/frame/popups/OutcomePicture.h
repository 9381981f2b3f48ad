#pragma once

#include "frame/popups/ResultMenu.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Lettering.h"

namespace gems {

// Shows how a round has ended: a gem or whoever played, and the amount that it was about. What is the player's
// is warm, what is not is cold, and a stone falls over for what he has just lost.
class OutcomePicture : public Component {
 public:
  Ref<Text> title;
  Ref<AmountText> amount;
  Ref<Node> hero;  // what stands in the light
  Ref<Halos> halos;
  Ref<Node> warmth, gem;   // of what is his
  Ref<Node> stone, ember;  // of what is not
  Ref<Node> drawn;         // for a picture that takes the place of gem or stone
  Ref<Node> heap, sparks;  // of a large win
  Ref<Node> shine;         // behind its amount, and still while that moves
  std::vector<Ref<Node>> forLargeWins;

  void Show(const ResultMenuArgs& result);
  // A win that falls into a heap of gems behind the edge of a sheet, on which its amount counts up. The edge is so
  // far above the screen's lower one.
  void ShowLarge(const ResultMenuArgs& result, float edge);

 private:
  void Arrange(const ResultMenuArgs& result);
  void ShowAmount(int64_t sum);
  void ShowCold(bool isCold);
  void Fall();
};

OutcomePicture& AddOutcomePicture(Node& screen);

}  // namespace gems

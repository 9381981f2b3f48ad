#pragma once

#include "frame/popups/ResultMenu.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Lettering.h"

namespace gems {

// Shows how a round has ended: a gem or whoever played, and the amount that it was about. What is the player's
// is warm, what is not is cold, and what he has just lost goes cold while he looks.
class OutcomePicture : public Component {
 public:
  Ref<Text> title;
  Ref<AmountText> amount;
  Ref<Image> coldGem;  // lies over that of the amount
  Ref<Halos> halos;
  Ref<Node> warmth, gem;   // of what is his
  Ref<Node> stone, ember;  // of what is not; the ember only where he had it
  Ref<Node> drawn;         // for a picture that takes the place of gem or stone

  void Show(const ResultMenuArgs& result);

 private:
  void ShowCold(float cold);
  void GoCold();
};

OutcomePicture& AddOutcomePicture(Node& screen);

}  // namespace gems

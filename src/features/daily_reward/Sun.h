#pragma once

#include "platform/canvas/Image.h"
#include "platform/objects/Component.h"

namespace gems {

// Looks over the edge of the calendar, and is glad with the player.
class Sun : public Component {
 public:
  Ref<Node> body, leftHand, rightHand;
  Ref<Image> face;

  void BeHappy();

  void OnEnable() override;

 private:
  Routine Rise();
};

// Behind the sheet, whose upper edge is so far from the screen's lower one; AddSunHands comes after the sheet.
Sun& AddSun(Node& screen, float edge);
void AddSunHands(Sun& sun, Node& screen, float edge);

}  // namespace gems

#pragma once

#include "platform/canvas/Image.h"

namespace gems {

// The fish at the bottom who blows the bubbles, and is glad with the player.
class Puffer : public Component {
 public:
  Ref<Image> face;
  Ref<Node> leftFin, rightFin;

  void Blow();
  void Cheer();

  void OnEnable() override;

 private:
  void Show(const Sprite& picture, Seconds time);
  void Rest();

  Sprite _idle = Sprite::Load("art/skill/puffer-idle");
  Sprite _blowing = Sprite::Load("art/skill/puffer-blow");
  Sprite _glad = Sprite::Load("art/skill/puffer-glad");
};

Puffer& AddPuffer(Node& parent, const Place& place);

}  // namespace gems

#pragma once

#include <array>

#include "platform/canvas/Image.h"
#include "platform/canvas/ParticleBurst.h"

namespace gems {

// The fish at the bottom who blows the bubbles, looks after the one that is tapped, and is glad with the player.
class Puffer : public Component {
 public:
  Ref<Node> body;  // swims on the spot
  Ref<Image> face;
  std::array<Ref<Node>, 2> pupils;
  Ref<Node> leftFin, rightFin;
  Ref<ParticleBurst> breath;

  void Blow();
  void Cheer();
  void LookAt(const Node& bubble);

  void OnEnable() override;
  void OnUpdate() override;

 private:
  void Show(const Sprite& picture, Seconds time);
  void Rest();
  Vec2 Aim() const;

  Sprite _idle = Sprite::Load("art/skill/puffer-idle");
  Sprite _blowing = Sprite::Load("art/skill/puffer-blow");
  Sprite _glad = Sprite::Load("art/skill/puffer-glad");
  Vec2 _look;  // from -1 to 1 in both directions
  Ref<const Node> _watched;
  double _watchesUntil = 0;
};

Puffer& AddPuffer(Node& parent, const Place& place);

}  // namespace gems

#pragma once

#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Graphic.h"
#include "platform/contacts/Colliders.h"
#include "platform/draw/Sprite.h"
#include "platform/sound/Audio.h"

namespace gems {

// The peg, and the light and the ring that a hit leaves for a moment. One graphic for all of it: a board has
// up to 170 pegs.
class PegLook : public Graphic {
 public:
  PegLook();

  Sprite sprite;
  Color lit;
  Color shadow;

  void Flash();

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return 60; }

 private:
  double _flashedAt = -1;  // game time
};

// Answers each chip with light and a click.
class Peg : public TarvoBehaviour, public ICollisionListener {
 public:
  Ref<CircleCollider> body;
  Ref<PegLook> look;
  std::vector<const AudioClip*> soundFxs;

  void Setup(float size, Vec2 at);
  void OnCollisionEnter(const Touching& touching) override;

 protected:
  virtual void AnimateCollision(const Touching& touching);
};

// What all kinds of pegs have in common.
void BuildPegBody(Peg& peg);

}  // namespace gems

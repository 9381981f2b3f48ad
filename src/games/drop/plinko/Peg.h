#pragma once

#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Graphic.h"
#include "platform/contacts/Colliders.h"
#include "platform/sound/Audio.h"

namespace gems {

// Answers each chip with light and a click.
class Peg : public TarvoBehaviour, public ICollisionListener {
 public:
  Ref<CircleCollider> body;
  Ref<Graphic> effectKnob;  // flashes on a hit
  Ref<Graphic> ring;        // spreads from it
  std::vector<const AudioClip*> soundFxs;

  void Setup(float size, Vec2 at);
  void OnCollisionEnter(const Touching& touching) override;

 protected:
  virtual void AnimateCollision(const Touching& touching);
};

}  // namespace gems

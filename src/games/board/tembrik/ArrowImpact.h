#pragma once

#include "platform/canvas/Panel.h"
#include "platform/canvas/ParticleBurst.h"

namespace gems {

// What is seen where an arrow hits: splinters, and the more it wins, the more sparks and the wider a ring of light.
class ArrowImpact : public Component {
 public:
  Ref<ParticleBurst> splinters, sparks;
  Ref<Panel> ring;

  void Show(Vec2 atWorld, float multiplier);
};
ArrowImpact& AddArrowImpact(Node& scene);

}  // namespace gems

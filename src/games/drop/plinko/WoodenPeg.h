#pragma once

#include "games/drop/plinko/Peg.h"

namespace gems {

// Stands on square boards. A hit knocks it aside for a moment, and its shadow sways with it.
class WoodenPeg : public Peg {
 public:
  Ref<Node> knob, shadow;

 protected:
  void AnimateCollision(const Touching& touching) override;
};

void BuildWoodenPeg(Node& node);

}  // namespace gems

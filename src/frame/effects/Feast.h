#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/tween/Tween.h"

namespace gems {

// On the node of an amount that is won without a popup: a large one grows, and gems gush out of it.
class Feast : public TarvoBehaviour {
 public:
  Ref<ParticleBurst> gems;

  // Before it is credited. False: so little is no feast, and the amount keeps its usual motion.
  bool Show(int64_t won);

 private:
  Tween _growth;
};

// Before what the amount is made of, which the gems then fly behind.
Feast& AddFeast(Node& amount);

}  // namespace gems

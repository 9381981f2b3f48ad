#pragma once

#include <memory>

#include "foundation/draws/CachedRandomDistribution.h"
#include "frame/machines/BaseMachine.h"
#include "games/board/tembrik/ArrowImpact.h"
#include "games/board/tembrik/TembrikArrow.h"
#include "games/board/tembrik/TembrikTarget.h"
#include "platform/sound/Audio.h"

namespace gems {

// Shoots at the target. It stays ready while arrows fly: each one is a round of its own.
class ArrowMachine : public BaseMachine {
 public:
  Ref<TembrikTarget> target;
  Ref<TembrikArrow> arrowTemplate;
  Ref<Node> arrowContainer;  // where they fall
  Ref<ArrowImpact> impact;
  std::vector<const AudioClip*> hitSounds;

  void Setup(const TembrikRiskModel& model, std::string sampleKey, float spinSpeed);

  // Which sector the next arrow hits.
  Ref<TembrikSector> DrawSector();
  // Ends with the hit; the arrow falls by itself.
  Task<Vec2> Shoot(Ref<TembrikSector> sector);

 private:
  std::unique_ptr<CachedRandomDistribution> _hits;
  ObjectPool<TembrikArrow> _arrows;
};

}  // namespace gems

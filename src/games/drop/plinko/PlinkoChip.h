#pragma once

#include <vector>

#include "foundation/components/TarvoBehaviour.h"
#include "frame/stakes/OpenStakes.h"
#include "platform/base/Time.h"
#include "platform/contacts/Colliders.h"
#include "ui/effects/EffectType.h"

namespace gems {

// What a chip was dropped for. It is paid at the bet of its play, whatever the player has chosen since.
struct ChipStake {
  int64_t bet = 0;  // 0: that of the moment
  OpenStakes::Id id = OpenStakes::Id::None;
};

// A chip on the board. Switching it off takes it away.
class PlinkoChip : public TarvoBehaviour {
 public:
  Ref<CircleCollider> body;
  // What is seen of it: glides from step to step, since screens are drawn more often than chips move.
  Ref<Node> look;
  Seconds lifeTime = 15s;  // for the one that a fault keeps on the board

  // Lit while the chip falls towards slots whose wins are shown that way, or a greater one.
  struct EffectsByZone {
    EffectType effectType;
    std::vector<Ref<Node>> effects;
  };
  std::vector<EffectsByZone> zoneEffects;

  ChipStake stake;
  std::vector<int64_t> passedGateIds;  // the spawners that it comes from or has passed

  // Nothing between its old and its new place is touched.
  void Place(float size, Vec2 at);
  void EnterZone(EffectType effectType);

  void OnUpdate() override;
  void OnDisable() override;

 private:
  Seconds _age{0};
};

// Replays a recorded fall, one point for each fixed step, and so lands in the slot that was drawn for it.
class DeterministicPlinkoChip : public PlinkoChip {
 public:
  void Setup(float size, const std::vector<Vec2>& points);

  void OnFixedUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  const std::vector<Vec2>* _points = nullptr;
  size_t _index = 0;
  double _droppedAt = 0;  // game time
};

// Falls by itself: out of a gate, where no fall was recorded.
class PhysicalPlinkoChip : public PlinkoChip {
 public:
  void Setup(float size, Vec2 at);

  void OnFixedUpdate() override;
  void OnLateUpdate() override;

 private:
  Vec2 _before;  // the last step
  int _steps = 0;
  double _droppedAt = 0;  // game time
};

// Tilts an egg, and its shadow, when it hits a peg.
class EggCollisionAnimator : public Component, public ICollisionListener {
 public:
  Ref<Node> egg, shadow;

  void OnEnable() override;
  void OnCollisionEnter(const Touching& touching) override;
};

}  // namespace gems

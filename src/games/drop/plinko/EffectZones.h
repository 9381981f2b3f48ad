#pragma once

#include "games/drop/plinko/PlinkoBoard.h"

namespace gems {

// Lights up the chips that fall towards slots of one kind of win.
class EffectZone : public Component, public ITriggerListener {
 public:
  EffectType effectType = EffectType::None;
  void OnTriggerStay(const Touching& touching) override;
};

// Lays a zone over every run of neighbouring slots whose wins are shown the same way.
class EffectZoneController : public TarvoBehaviour {
 public:
  Ref<PlinkoMachine> machine;

  void CreateZones();
  void OnCreate() override;

 private:
  void AddZone(const Slot& first, const Slot& last);
};

EffectZoneController& AddEffectZones(const PlinkoBoard& board);

}  // namespace gems

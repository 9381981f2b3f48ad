/*
 * Splits the slot row into runs of equal effect type and lays a trigger zone over them, which
 * passes its type on to the chips inside. The zones are rebuilt whenever the SlotController
 * reports a change.
 */
#include "games/drop/plinko/EffectZones.h"

#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "shell/config/GameConfigs.h"

namespace gems {

// At a border it touches two zones; the one below its middle counts.
void EffectZone::OnTriggerStay(const Touching& touching) {
  // AddZone limits touches to the chip kind, so whatever arrives here is expected to carry a
  // PlinkoChip.
  auto* chip = touching.other.Get<PlinkoChip>();
  // Measured from the zone's own middle: in a zone 200 wide, -100 to 100 is inside.
  const float across = node().PointFromWorld(chip->node().WorldPosition()).x;
  if (std::abs(across) <= node().Width() / 2) chip->EnterZone(effectType);
}

void EffectZoneController::OnCreate() {
  machine->slotController->onChanged.Add(*this, &EffectZoneController::CreateZones);
}

void EffectZoneController::CreateZones() {
  // Comes before the config check, so that no old zones remain when the effects are switched off.
  node().DestroyChildren();
  if (!Configs()->MachineModel<PlinkoModel>().ChipEffectsEnabled) return;
  const std::vector<Ref<Slot>>& slots = machine->slotController->SpawnedSlots();
  // Types A, A, None, B give the runs 0-1, 2 and 3. A slot always matches its own type, so next
  // moves on by at least one.
  for (size_t first = 0, next = 0; first < slots.size(); first = next) {
    const EffectType type = slots[first]->EffectType();
    while (next < slots.size() && slots[next]->EffectType() == type) ++next;
    // A row that is None throughout gets no zone. A None run further right does, so that a chip
    // drifting in from its neighbour is given None.
    if (type != EffectType::None || first > 0) AddZone(*slots[first], *slots[next - 1]);
  }
}

void EffectZoneController::AddZone(const Slot& first, const Slot& last) {
  const BuildScope scope;  // the collider is read when it wakes
  const float left = first.node().RectIn(node()).min.x, right = last.node().RectIn(node()).max.x;
  Node& zone =
      node().AddChild("Zone", Place::Center({(left + right) / 2, 0}, {right - left, node().Height()}));
  zone.Add<EffectZone>().effectType = first.EffectType();
  auto& body = zone.Add<BoxCollider>();
  body.size = zone.Size();
  body.isTrigger = true;
  body.kind = PlinkoKind::Zone;
  body.touches = PlinkoKind::Bit(PlinkoKind::Chip);
}

// --- The template

EffectZoneController& AddEffectZones(const PlinkoBoard& board) {
  const BuildScope scope;
  Node& zones = board.root.AddChild("EffectZones",
                                    Place::Bottom({}, {BoardGeometry::kSize.x, BoardGeometry::kSize.y / 3}));
  auto& controller = zones.Add<EffectZoneController>();
  controller.machine = board.machine;
  return controller;
}

}  // namespace gems

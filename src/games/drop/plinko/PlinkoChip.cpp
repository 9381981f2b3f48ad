#include "games/drop/plinko/PlinkoChip.h"

#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "platform/app/Clock.h"
#include "platform/app/Engine.h"
#include "platform/tween/Tween.h"

namespace gems {
namespace {

// Between the last two fixed steps of a chip's fall: where it is seen at this moment.
float ShareOfStep(double droppedAt, int steps) {
  return Clamp01(static_cast<float>((Clock::Get().ExactTime() - droppedAt) / Engine::kFixedStep - steps + 1));
}

}  // namespace

void PlinkoChip::Place(float size, Vec2 at) {
  node().SetSize({size, size});
  node().SetAnchoredPosition(at);
  body->radius = size * kChipColliderRadius;
  body->Teleport();
}

void PlinkoChip::EnterZone(EffectType effectType) {
  for (const EffectsByZone& row : zoneEffects) {
    for (const auto& effect : row.effects) effect->SetActive(effectType >= row.effectType);
  }
}

// The time that counts stands still while the phone shows another app.
void PlinkoChip::OnUpdate() {
  _age += Clock::Get().UnscaledDeltaTime();
  if (_age >= lifeTime) node().SetActive(false);
}

// When it is only the screen that is hidden, the fall goes on later.
void PlinkoChip::OnDisable() {
  if (node().active()) return;
  _age = 0s;
  passedGateIds.clear();
  EnterZone(EffectType::None);
}

void DeterministicPlinkoChip::Setup(float size, const std::vector<Vec2>& points) {
  _points = &points;
  _index = 0;
  _droppedAt = Clock::Get().ExactTime();
  look->SetAnchoredPosition({});
  Place(size, points.front());
}

void DeterministicPlinkoChip::OnFixedUpdate() {
  if (!_points) return;
  if (_index == _points->size()) return node().SetActive(false);
  node().SetAnchoredPosition((*_points)[_index++]);
}

void DeterministicPlinkoChip::OnLateUpdate() {
  if (!_points || _index == 0) return;
  const Vec2 last = (*_points)[_index - 1], before = _index > 1 ? (*_points)[_index - 2] : last;
  look->SetAnchoredPosition((before - last) * (1 - ShareOfStep(_droppedAt, static_cast<int>(_index))));
}

void DeterministicPlinkoChip::OnDisable() {
  PlinkoChip::OnDisable();
  if (!node().active()) _points = nullptr;
}

void PhysicalPlinkoChip::Setup(float size, Vec2 at) {
  Place(size, at);
  body->SetVelocity({});
  look->SetAnchoredPosition({});
  _before = at;
  _steps = 0;
  _droppedAt = Clock::Get().ExactTime();
}

// The step itself comes after this call.
void PhysicalPlinkoChip::OnFixedUpdate() {
  _before = node().anchoredPosition();
  ++_steps;
}

void PhysicalPlinkoChip::OnLateUpdate() {
  look->SetAnchoredPosition((_before - node().anchoredPosition()) * (1 - ShareOfStep(_droppedAt, _steps)));
}

void EggCollisionAnimator::OnEnable() {
  for (const auto& part : {egg, shadow}) {
    KillTweens(part);
    part->SetRotation(0);
  }
}

void EggCollisionAnimator::OnCollisionEnter(const Touching& touching) {
  constexpr float kTilt = 75;  // degrees for a blow from the side
  if (touching.other.kind != PlinkoKind::Peg) return;
  for (const auto& part : {egg, shadow}) {
    KillTweens(part);
    Tween::Turn(part, -touching.normal.x * kTilt, 0.2s, Ease::OutCubic).Relative();
  }
}

}  // namespace gems

#include "games/drop/plinko/PlinkoChip.h"

#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "platform/app/Clock.h"
#include "platform/tween/Tween.h"

namespace gems {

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
  constexpr double kFixedStep = 0.02;
  if (!_points || _index == 0) return;
  const auto last = static_cast<double>(_index - 1);
  const double now = std::clamp((Clock::Get().ExactTime() - _droppedAt) / kFixedStep - 1, last - 1, last);
  const auto before = static_cast<size_t>(std::max(0.0, last - 1));
  const Vec2 seen = Lerp((*_points)[before], (*_points)[_index - 1], static_cast<float>(now - last + 1));
  look->SetAnchoredPosition(seen - (*_points)[_index - 1]);
}

void DeterministicPlinkoChip::OnDisable() {
  PlinkoChip::OnDisable();
  if (!node().active()) _points = nullptr;
}

void PhysicalPlinkoChip::Setup(float size, Vec2 at) {
  Place(size, at);
  body->SetVelocity({});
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

#include "games/board/tembrik/ArrowMachine.h"

#include "foundation/util/EnumerableUtils.h"
#include "platform/sound/HeardAt.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr int kSampleCount = 1000, kMostArrows = 20;

}  // namespace

void ArrowMachine::Setup(const TembrikRiskModel& model, std::string sampleKey, float spinSpeed) {
  SetReadyToUse(false);
  if (!_arrows) _arrows = ObjectPool<TembrikArrow>(arrowTemplate, *arrowContainer, 0, kMostArrows);
  target->Setup(model, spinSpeed);
  std::vector<float> weights;
  for (const auto& sector : target->sectors()) weights.push_back(sector->probability());
  _hits = DistributorCreation::CreateCachedRandomDistribution(weights, kSampleCount, std::move(sampleKey), 1);
  SetReadyToUse(true);
}

Ref<TembrikSector> ArrowMachine::DrawSector() {
  return target->sectors().at(static_cast<size_t>(_hits->GetValue()));
}

Task<Vec2> ArrowMachine::Shoot(Ref<TembrikSector> sector) {
  const Ref<TembrikArrow> arrow = _arrows.GetObject();
  FeedbackManager::Provider().Feed(EnumerableUtils::PickRandom(hitSounds), {.volume = HeardAt(0.7f)});
  co_await arrow->Shoot(*target->spinRoot, sector->RandomPoint());
  sector->Flash();
  target->Recoil();
  arrow->StickAndFall(*arrowContainer).Forget();
  co_return arrow->node().WorldPosition();
}

}  // namespace gems

/*
 * Draws the sector an arrow will hit, then plays the shot out. Setup must come first: it lays out
 * the target and takes its sectors' probabilities as weights, in their order, so that a drawn
 * value is an index into that same list. Shoot flies the arrow and then sets off the effects at
 * the spot it reached.
 */
#include "games/board/tembrik/ArrowMachine.h"

#include "foundation/util/EnumerableUtils.h"
#include "platform/sound/HeardAt.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr int kSampleCount = 1000, kMostArrows = 20;
constexpr float kCheered = 2;  // a multiplier from which on the whole target is glad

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

Ref<TembrikSector> ArrowMachine::DrawSector() { return target->sectors().at(_hits->GetValue()); }

Task<Vec2> ArrowMachine::Shoot(Ref<TembrikSector> sector) {
  const Ref<TembrikArrow> arrow = _arrows.GetObject();
  FeedbackManager::Provider().Feed(EnumerableUtils::PickRandom(hitSounds), {.volume = HeardAt(0.7f)});
  co_await arrow->Shoot(*target->spinRoot, sector->RandomPoint());
  // Read only after the flight: the arrow turns along with the target on its way, so the spot
  // isn't known before.
  const Vec2 at = arrow->node().WorldPosition();
  sector->Flash();
  if (sector->multiplier() >= kCheered) target->Cheer(*sector);
  target->Recoil(at);
  impact->Show(at, sector->multiplier());
  arrow->StickAndFall(*arrowContainer).Forget();
  co_return at;
}

}  // namespace gems

#include "games/tables/dice/DiceStone.h"

#include <iterator>

#include "platform/sound/HeardAt.h"
#include "platform/tween/Tween.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr float kRest = 5;  // degrees

// Gravity and what a landing takes are the same for all: 0.68 of the time, its square of the height, and a
// quarter of the spin. In all it turns twice.
constexpr struct {
  float share;  // of the whole time
  float height;
  float turn;  // degrees
} kHops[] = {{0.374f, 92, 366}, {0.255f, 42, 186}, {0.173f, 20, 95}, {0.118f, 9, 48}, {0.080f, 4, 25}};

}  // namespace

void DiceStone::Tumble(Seconds time) {
  for (const Ref<Object>& moved :
       {Ref<Object>(*this), Ref<Object>(*stone), Ref<Object>(*won), Ref<Object>(*flying)})
    KillTweens(moved);
  Tween::Fade(won, 0, 0.12s);
  Tween::Tint(stone, Color::White(), 0.12s);
  _hop = 0;
  Tween::Value(*this, 0, 1, time, Ease::Linear, [this](float share) {
    Pose(share);
  }).OnComplete({*this, [this] {
                   Tween::PunchRotation(stone->node(), -6, 0.45s, {.vibrato = 4, .elasticity = 0.7f});
                 }});
}

void DiceStone::Pose(float share) {
  float angle = kRest, height = 0;
  size_t hop = 0;
  for (; hop < std::size(kHops); ++hop) {
    const auto& [time, top, turn] = kHops[hop];
    const float part = share / time;
    if (part < 1) {
      angle -= turn * part;
      height = 4 * top * part * (1 - part);
      break;
    }
    angle -= turn;
    share -= time;
  }
  // Two full turns, but for what the shares lose to rounding.
  stone->node().SetRotation(hop == std::size(kHops) ? kRest : angle);

  // Up is also towards the player.
  const float nearness = height / kHops[0].height;
  flying->SetAnchoredY(height);
  flying->SetScale(1 + 0.07f * nearness);
  shadow->node().SetScale(1 - 0.25f * nearness);
  shadow->color.a = 1 - 0.6f * nearness;
  if (hop > _hop) Land(kHops[_hop].height / kHops[0].height);
  _hop = hop;
}

void DiceStone::Land(float force) {
  IFeedbackProvider& feedback = FeedbackManager::Provider();
  feedback.Feed(landSound, {.volume = HeardAt(0.25f + 0.35f * force)});
  feedback.Feed(HapticPreset::SoftImpact);
}

void DiceStone::ShowWin() {
  Tween::Fade(won, 1, 0.12s);
  Tween::PunchScale(flying, 0.08f, 0.45s, {.vibrato = 2, .elasticity = 0.5f});
}

void DiceStone::ShowLoss() { Tween::Tint(stone, kSunk, 0.15s); }

}  // namespace gems

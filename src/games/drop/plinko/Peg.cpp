/*
 * Makes a peg answer a chip with a flash and a click. OnCollisionEnter starts the flash through
 * AnimateCollision, then plays a sound unless the last click, whose time the pegs share, was too
 * recent. Flash merely notes the time, and Draw works out the light from it.
 */
#include "games/drop/plinko/Peg.h"

#include "foundation/util/EnumerableUtils.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "platform/app/Clock.h"
#include "platform/draw/Painter.h"
#include "platform/sound/HeardAt.h"
#include "platform/tween/Tween.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Mood.h"

namespace gems {
namespace {

constexpr double kFlash = 0.04, kFading = 0.35;  // seconds

// With a hundred chips in the air they would only be noise.
constexpr double kBetweenClicks = 0.03;

struct LastClick {
  double time = -1;
};

}  // namespace

PegLook::PegLook() : sprite(Sprite::Load("art/peg")) { touchable = false; }

void PegLook::Flash() { _flashedAt = Clock::Get().ExactTime(); }

void PegLook::Draw(Painter& painter, const Rect& rect) {
  const Vec2 center = rect.center(), size = rect.size();
  // A peg that was not hit yet counts as fully faded.
  const double since = _flashedAt < 0 ? kFading : Clock::Get().ExactTime() - _flashedAt;
  const float share = Clamp01(static_cast<float>(since / kFading));
  // Starts at 0.3 so that the hit shows at once; the rise is complete after 0.028 seconds, and
  // halfway through the fading the light is at 0.5.
  const float light = (1 - share) * Clamp01(static_cast<float>(0.3 + since / kFlash));
  const auto around = [&](float times) { return Rect::FromCenter(center, size * times); };

  painter.tint = Color::White();
  if (light <= 0) {
    painter.Glow(Rect::FromCenter(center + Vec2{0, -0.35f * size.y}, size * Vec2{0.8f, 0.65f}), shadow);
    return painter.Image(sprite, rect, color);
  }
  painter.additive = true;
  painter.Glow(around(4.6f), Warm::Deep.WithAlpha(0.9f * light));
  painter.Glow(around(2), Warm::Main.WithAlpha(0.7f * light));
  painter.additive = false;
  // Widens quickly at first, then slowly: at half the time the ring is already at 3.125 of its way
  // from 2 to 3.5.
  const float ring = std::lerp(2.0f, 3.5f, 1 - (1 - share) * (1 - share));
  painter.Rim(around(ring), size.x * ring / 2, 3, Warm::Light.WithAlpha(0.8f * light));
  painter.Image(sprite, around(1 + 0.3f * light), Mix(color, lit, light));
}

void Peg::Setup(float size, Vec2 at) {
  node().SetAnchoredPosition(at);
  node().SetSize({0, 0});
  // The collider has its full radius at once, while the picture still grows.
  body->radius = size * kPegColliderRadius;
  Tween::Size(node(), {size, size}, 0.2s);
}

void Peg::OnCollisionEnter(const Touching& touching) {
  if (touching.other.kind != PlinkoKind::Chip) return;
  // Comes before the check for the sound, so a hit whose click is dropped still shows.
  AnimateCollision(touching);

  const double now = Clock::Get().ExactTime();
  double& last = AppLocal<LastClick>().time;
  if (soundFxs.empty() || (last >= 0 && now - last < kBetweenClicks)) return;
  last = now;
  FeedbackManager::Provider().Feed(EnumerableUtils::PickRandom(soundFxs), {.volume = HeardAt(0.3f)});
}

void Peg::AnimateCollision(const Touching&) { look->Flash(); }

void BuildPegBody(Peg& peg) {
  peg.node().tag = "Peg";
  peg.body = peg.node().Add<CircleCollider>();
  peg.body->kind = PlinkoKind::Peg;
  peg.body->touches = PlinkoKind::Bit(PlinkoKind::Chip);
  for (const char* click : {"Peg1", "Peg2", "Peg3", "Peg4"}) peg.soundFxs.push_back(Audio::Get().Clip(click));
}

}  // namespace gems

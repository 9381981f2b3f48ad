/*
 * Spawn gives each light a path, a start and a wave of its own, and Draw works out its place from
 * the clock alone, so nothing is updated between frames. A light that has not started or is over
 * is skipped but stays in the queue, until newer ones push it out or the graphic is disabled.
 */
#include "games/board/pollarn/Fireflies.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/draw/Painter.h"

namespace gems {
namespace {

constexpr size_t kMost = 20;
constexpr float kHerdChance = 0.3f, kSpread = 70;

}  // namespace

void Fireflies::Spawn(Vec2 from, Vec2 to) {
  Random& random = Random::Default();
  const int count = random.Between(0.0f, 1.0f) < kHerdChance ? random.Whole(2, 6) : 1;
  for (int i = 0; i < count; ++i) {
    const auto place = static_cast<float>(i);
    // Four lights stand at -140, -70, 0 and 70 beside the path; a single one at -35.
    const Vec2 beside{(place - static_cast<float>(count) / 2) * kSpread,
                      random.Between(-kSpread, kSpread) / 2};
    _flying.push_back(
        {.from = from + beside,
         .to = to + beside,
         .start = Clock::Get().ExactTime() + static_cast<double>(random.Between(0, 0.3f) + 0.2f * place),
         .duration = random.Between(5, 9),
         .size = 34 * random.Between(0.7f, 1.3f),
         .amplitude = random.Between(6, 18),
         .frequency = random.Between(3, 6),
         .phase = place});
  }
  while (_flying.size() > kMost) _flying.pop_front();
}

void Fireflies::Draw(Painter& painter, const Rect&) {
  painter.additive = true;
  const double now = Clock::Get().ExactTime();
  for (const Firefly& fly : _flying) {
    const auto age = static_cast<float>(now - fly.start);
    if (age < 0 || age > fly.duration) continue;
    const Vec2 wave{0, fly.amplitude * std::sin(age * fly.frequency + fly.phase)};
    const Vec2 at = Lerp(fly.from, fly.to, age / fly.duration) + wave;
    painter.Glow(Rect::FromCenter(at, {fly.size, fly.size}), Color::Hex(0xC8F08A, 0.8f));
  }
}

}  // namespace gems

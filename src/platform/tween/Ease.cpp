#include "platform/tween/Ease.h"

#include <cmath>

namespace gems {
namespace {

enum Family { kSine, kQuad, kCubic, kQuart, kQuint, kExpo, kCirc, kBack, kElastic, kBounce };

// A ball that falls, and jumps back up three times, a little less high each time.
float Bounced(float t) {
  constexpr float kFall = 7.5625f;
  constexpr float kSpan = 2.75f;
  struct Jump {
    float end, middle, height;
  };
  if (t < 1 / kSpan) return kFall * t * t;
  for (const Jump& jump :
       {Jump{2, 1.5f, 0.75f}, Jump{2.5f, 2.25f, 0.9375f}, Jump{kSpan, 2.625f, 0.984375f}}) {
    if (t >= jump.end / kSpan) continue;
    t -= jump.middle / kSpan;
    return kFall * t * t + jump.height;
  }
  return 1;
}

}  // namespace

Ease::Ease(Curve curve)
    : _amount(0), _period(0), _kind(Custom), _curve(std::make_shared<const Curve>(std::move(curve))) {}

float Ease::operator()(float time) const {
  if (_kind == Linear) return time;
  if (_kind == Custom) return _curve->At(time);
  if (_kind == AtOnce) return 1;
  if (_kind >= InFlash) return FlashAt(time);
  if (time <= 0) return 0;
  if (time >= 1) return 1;
  const int family = (_kind - InSine) / 3;
  switch ((_kind - InSine) % 3) {
    case 0: return In(family, time);
    case 1: return 1 - In(family, 1 - time);
    default: return time < 0.5f ? In(family, 2 * time) / 2 : 1 - In(family, 2 - 2 * time) / 2;
  }
}

// The ways in; the ways out are the same, turned round.
float Ease::In(int family, float t) const {
  switch (family) {
    case kSine: return 1 - std::cos(t * kPi / 2);
    case kQuad: return t * t;
    case kCubic: return t * t * t;
    case kQuart: return t * t * t * t;
    case kQuint: return t * t * t * t * t;
    case kExpo: return (std::exp2(10 * t) - 1) / 1023;
    case kCirc: return 1 - std::sqrt(1 - t * t);
    case kBack: {
      // Half of the way overshoots as far as the whole one would.
      const float overshoot = _kind == InOutBack ? _amount * 1.525f : _amount;
      return t * t * ((overshoot + 1) * t - overshoot);
    }
    case kElastic: {
      // Swings round the start, ever wider, until it lets go. An amount above 1 begins in the middle of a
      // swing, as it could not leave the end otherwise.
      const float left = 1 - t;
      const float phase = _amount > 1 ? std::acos(1 / _amount) : 0;
      const float steady = _amount < 1 ? 1 - _amount : 0;
      return std::exp2(-10 * left) * (steady + _amount * std::cos(2 * kPi * left / _period - phase));
    }
    default: return 1 - Bounced(1 - t);
  }
}

float Ease::FlashAt(float time) const {
  const float ways = time * _amount;
  const float way = ways - 2 * std::floor(ways / 2);
  const float light = way <= 1 ? way : 2 - way;
  switch (_kind) {
    case InFlash: return light * time;
    case OutFlash: return light * (1 - time);
    case InOutFlash: return light * (1 - std::abs(2 * time - 1));
    default: return light;
  }
}

}  // namespace gems

#pragma once

#include <cstdint>
#include <memory>

#include "platform/tween/Curve.h"

namespace gems {

// How a change is spread over its time: `Ease::OutBack`, `{Ease::OutBack, 0.85f}`, or any curve.
class Ease {
 public:
  // In: slow at the start. Out: slow at the end.
  // clang-format off
  enum Kind : uint8_t {
    Linear,
    InSine,    OutSine,    InOutSine,
    InQuad,    OutQuad,    InOutQuad,
    InCubic,   OutCubic,   InOutCubic,
    InQuart,   OutQuart,   InOutQuart,
    InQuint,   OutQuint,   InOutQuint,
    InExpo,    OutExpo,    InOutExpo,
    InCirc,    OutCirc,    InOutCirc,
    InBack,    OutBack,    InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce,  OutBounce,  InOutBounce,
    // To the end and back again: growing, fading, or both.
    InFlash,   OutFlash,   InOutFlash,   Flash,
    // At the end from the first moment on. In a sequence it sets a value for the steps that follow.
    AtOnce,
    Custom,
  };
  // clang-format on

  Ease(Kind kind = OutQuad) : Ease(kind, DefaultAmount(kind)) {}
  // `amount`: how far Back overshoots (1.7 is a tenth of the way), how strongly Elastic swings (1 is the
  // usual), how many ways Flash goes (2: there and back). `period`: of Elastic's swing, as a share of the
  // time.
  Ease(Kind kind, float amount, float period = 0.3f) : _amount(amount), _period(period), _kind(kind) {}
  Ease(Curve curve);

  Kind kind() const { return _kind; }
  // From 0 at time 0 to 1 at time 1.
  float operator()(float time) const;

 private:
  static constexpr float DefaultAmount(Kind kind) {
    if (kind >= InFlash) return 2;
    return kind >= InElastic ? 1.0f : 1.70158f;
  }
  float In(int family, float time) const;
  float FlashAt(float time) const;

  float _amount, _period;
  Kind _kind;
  std::shared_ptr<const Curve> _curve;
};

}  // namespace gems

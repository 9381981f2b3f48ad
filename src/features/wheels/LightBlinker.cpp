/*
 * Runs one blinking pattern at a time as an endless routine. A new pattern stops the old one, ends
 * its fades and starts from a dark ring. The routines only decide which lamp changes and when;
 * SetLight does the fading.
 */
#include "features/wheels/LightBlinker.h"

#include "platform/tween/Tween.h"

namespace gems {

void LightBlinker::BlinkLights(BlinkType type) {
  switch (type) {
    case BlinkType::All: return BlinkLights(type, 0.55s);
    case BlinkType::OneByOne: return BlinkLights(type, 0.07s);
    case BlinkType::ClockWise: return BlinkLights(type, 0.15s);
    case BlinkType::OddAndEven: return BlinkLights(type, 0.4s);
  }
}

void LightBlinker::BlinkLights(BlinkType type, Seconds interval) {
  // The routine goes first, or it could start new fades after they have been ended.
  _pattern.Stop();
  FinalizeTween();
  for (const auto& light : lights) light->alpha = 0;
  const auto pattern = [&] {
    switch (type) {
      case BlinkType::OneByOne: return BlinkSequentially(interval);
      case BlinkType::ClockWise: return BlinkClockwise(interval);
      case BlinkType::OddAndEven: return BlinkOddEven(interval);
      case BlinkType::All: break;
    }
    return BlinkAll(interval);
  };
  _pattern = StartRoutine(pattern());
}

void LightBlinker::FinalizeTween() {
  for (const auto& light : lights) KillTweens(light);
}

void LightBlinker::SetLight(int index, bool isOn) {
  const auto& light = lights[index];
  // A lamp may still be fading: one by one they change every 0.07 s, but a fade takes 0.25 s. Two
  // fades on one lamp would work against each other.
  KillTweens(light);
  Tween::Fade(light, isOn ? 1.0f : 0.0f, 0.25s);
}

Routine LightBlinker::BlinkAll(Seconds interval) {
  for (bool isOn = true;; isOn = !isOn) {
    for (int i = 0; i < count(); ++i) SetLight(i, isOn);
    co_yield interval;
  }
}

// The ring fills up, then it empties in the same order.
Routine LightBlinker::BlinkSequentially(Seconds interval) {
  // Ten lamps at 0.07 s take 0.7 s to fill and as long to empty.
  for (bool isOn = true;; isOn = !isOn) {
    for (int i = 0; i < count(); ++i) {
      SetLight(i, isOn);
      co_yield interval;
    }
  }
}

// A single light runs round.
Routine LightBlinker::BlinkClockwise(Seconds interval) {
  // Goes down through the indices: of four lamps 3, 2, 1, 0, then 3 again. Next(current) is the
  // lamp lit before. It is switched off first, so that a single lamp, which is its own neighbour,
  // ends up lit.
  for (int current = count() - 1;; current = Previous(current)) {
    SetLight(Next(current), false);
    SetLight(current, true);
    co_yield interval;
  }
}

Routine LightBlinker::BlinkOddEven(Seconds interval) {
  // Begins with the even indices, then changes between odd and even.
  for (int lit = 0;; lit = 1 - lit) {
    for (int i = 0; i < count(); ++i) SetLight(i, i % 2 == lit);
    co_yield interval;
  }
}

}  // namespace gems

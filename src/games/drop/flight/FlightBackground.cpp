#include "games/drop/flight/FlightBackground.h"

#include "platform/app/Clock.h"
#include "platform/base/Random.h"

namespace gems {
namespace {

// Faster and faster, but already fast when it begins. Along the multiplier's own climb the sky would stand
// still at first, and in the end nobody could see it.
const Curve kAcceleration({{.time = 0, .value = 0, .out = 0.5f}, {.time = 1, .value = 1, .in = 1.5f}});

constexpr int kMostAtOnce = 3;
constexpr float kFadeIn = 120;  // units from the upper edge

}  // namespace

void FlightBackground::OnEnable() {
  Hear(machine->onFlightStart, &FlightBackground::OnFlightStart);
  Hear(machine->onFlightEnd, &FlightBackground::OnFlightEnd);
  Hear(machine->onFlightReset, &FlightBackground::OnFlightReset);
  OnFlightReset();
}

void FlightBackground::OnDisable() { OnFlightReset(); }

void FlightBackground::OnFlightStart(Seconds longest, float speed) {
  for (const Sky& sky : skies) sky.shifter->Shift(longest, kAcceleration, speed * sky.speed);
  if (streaks) Tween::Fade(streaks, 1, 0.8s, Ease::InQuad);
  _isFlying = true;
  WaitForNext();
}

// What is falling goes on.
void FlightBackground::OnFlightEnd() {
  for (const Sky& sky : skies) sky.shifter->StopAxis();
  if (streaks) Tween::Fade(streaks, 0, 0.3s);
  _isFlying = false;
}

void FlightBackground::OnFlightReset() {
  OnFlightEnd();
  if (streaks) {
    KillTweens(streaks);
    streaks->color.a = 0;
  }
  for (const Sky& sky : skies) sky.shifter->ResetAxis();
  for (const auto& thing : things) thing->SetActive(false);
  station->SetActive(false);
}

void FlightBackground::OnUpdate() {
  if (!_isFlying) return;
  const float haste = Haste();
  if (streaks) streaks->tile = kStreaksTile * Vec2{haste, 2 * haste - 1};
  _untilNext -= haste * Clock::Get().DeltaTime();
  if (_untilNext > 0s) return;
  WaitForNext();
  SpawnNext();
}

// The number runs away in the end, and the flight with it.
float FlightBackground::Haste() const {
  return Lerp(1.0f, 3.0f, Clamp01((machine->ReachedMultiplier() - 5) / 5));
}

void FlightBackground::WaitForNext() { _untilNext = averageInterval * Random::Default().Between(0.8f, 1.4f); }

void FlightBackground::SpawnNext() {
  const float speed = Haste() * fallSpeed * Random::Default().Between(0.85f, 1.15f);
  if (!station->active() && Random::Default().Fraction() < stationChance) return Fall(station, speed * 0.35f);
  std::vector<Ref<Node>> waiting;
  for (const auto& thing : things) {
    if (!thing->active()) waiting.push_back(thing);
  }
  if (waiting.empty() || std::ssize(things) - std::ssize(waiting) >= kMostAtOnce) return;
  Fall(waiting[Random::Default().Whole(size_t{0}, waiting.size())], speed);
}

// At one of the sides, from the upper edge to below the lower one, a little aslant.
void FlightBackground::Fall(const Ref<Node>& thing, float speed) {
  Random& random = Random::Default();
  const Vec2 area = thing->parent()->Size();
  // On the left they stay beside the lobby's buttons.
  const bool isLeft = random.Fraction() < 0.5;
  const float x = area.x * (isLeft ? -random.Between(0.18f, 0.31f) : random.Between(0.3f, 0.45f));
  const float aside = isLeft ? random.Between(0.0f, 40.0f) : random.Between(-60.0f, 60.0f);
  const float bottom = -area.y / 2 - thing->Height();

  thing->SetActive(true);
  thing->SetAnchoredPosition({x, area.y / 2});
  const Seconds time((area.y / 2 - bottom) / speed);
  Tween::Move(thing, {x + aside, bottom}, time, Ease::Linear).EndWith(thing).OnComplete({*thing, [thing] {
                                                                                           thing->SetActive(
                                                                                               false);
                                                                                         }});
  Tween::Fade(thing->Get<CanvasGroup>(), 1, Seconds(kFadeIn / speed), Ease::Linear).From(0).EndWith(thing);
}

}  // namespace gems

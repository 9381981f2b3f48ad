/*
 * Runs one balloon climb at a time and draws each moment of it. ResetRound puts everything at its
 * start, Rise plays the climb to its end, and meanwhile OnUpdate passes the flight time to
 * UpdateVisuals. That method works out each position from the elapsed time and the starts stored
 * in OnCreate, not from the frame before, so no error adds up and time 0 restores the opening
 * picture.
 */
#include "games/drop/skarro/SkarroMachine.h"

#include <cmath>

#include "platform/data/Format.h"
#include "platform/sound/Audio.h"
#include "platform/sound/HeardAt.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr float kWideBase = 1.2f;  // before the start
constexpr float kCloudSpeed = 20, kCloudWay = 110;

const AudioClip* Hiss() { return Audio::Get().Clip("BalloonLoop"); }

// None before the first climb, which has no duration yet.
float ShareOf(Seconds duration, Seconds elapsed) { return duration > 0s ? Clamp01(elapsed / duration) : 0; }
// The same for what begins with the climb and slows down.
float Slowing(Seconds duration, Seconds elapsed) { return Ease(Ease::OutSine)(ShareOf(duration, elapsed)); }

}  // namespace

void SkarroMachine::OnCreate() {
  ClimbMachine::OnCreate();
  // UpdateVisuals adds its offsets to these places, so they must be stored before anything has
  // moved.
  _balloonStart = balloonRoot->anchoredPosition();
  _baseStart = baseRect->anchoredPosition();
  for (const auto& cloud : clouds) _cloudStarts.push_back(cloud->anchoredPosition().x);
  phases->onColorUpdate.Add(*this, &SkarroMachine::OnPhaseColorUpdate);
}

void SkarroMachine::Setup(float maxMultiplier) {
  boardMultiplierText->SetText(Format("{0:F2}x", maxMultiplier));
  ResetRound();
}

void SkarroMachine::ResetRound() {
  ResetEvaluate();
  // Works before the first climb too, as all shares are 0 while there is no duration.
  UpdateVisuals(0s);
  balloon->Reset();
  IsRunning = false;
  SetReadyToUse(true);
}

Task<> SkarroMachine::Rise(FlightConfig flight) {
  SetReadyToUse(false);
  const Task<bool> climb = Climb(std::move(flight));
  balloon->rider->Grab();
  FeedbackManager::Provider().Feed(Hiss(), {.volume = 0.2f, .loop = true});
  const bool hasBurst = co_await climb;
  // Placed before the outcome is looked at, so the sound ends with a burst and with a collected
  // win alike. OnDisable does the same when the machine is switched off during a climb.
  StopHissing();
  if (!hasBurst) {
    CompleteTweens(multiplier->node());  // it may just have beaten
    Tween::PunchScale(multiplier->node(), 0.16f, 0.35s, {.vibrato = 2});
    co_return balloon->Relax();
  }
  multiplier->ShowFlewAway();
  FeedbackManager::Provider().Feed(Audio::Get().Clip("BalloonBurst"), {.volume = HeardAt(0.4f)});
  balloon->Burst();
}

void SkarroMachine::StopHissing() { FeedbackManager::Provider().Stop(Hiss()); }

void SkarroMachine::OnUpdate() {
  // Stops with the climb. Further updates would set the face and position again and so undo what
  // Relax has just shown.
  if (IsClimbing()) UpdateVisuals(multiplier->FlightTime());
}

void SkarroMachine::UpdateVisuals(Seconds elapsed) {
  const float climbed = ShareOf(Config.TotalFlyDuration, elapsed);
  const float shrunk = Slowing(balloonScaleTweenDuration, elapsed);
  // In a climb of 30 seconds with a rise of 35 and an offset of 115, the height after 2 seconds is
  // 2.3 + 115, about 117.
  const float height = riseDistance * climbed + balloonDownwardOffset * shrunk;
  balloonRoot->SetAnchoredPosition(_balloonStart + Vec2{0, height});
  balloonRoot->SetScale(Lerp(1.0f, balloonTargetScale, shrunk));
  balloon->SetInflation(GetInflationProgress(elapsed));
  balloon->SetRoomBelow(height);

  baseRect->SetAnchoredPosition(_baseStart - Vec2{0, backgroundTravelFactor * elapsed.count()});
  baseRect->SetScale({Lerp(kWideBase, 1.0f, Slowing(baseWidthTweenDuration, elapsed)), 1});
  for (size_t i = 0; i < clouds.size(); ++i) {
    // A cloud sets off at 20 units a second, slows down and turns back 110 units from its start.
    const float drift = kCloudWay * std::sin(elapsed.count() * kCloudSpeed / kCloudWay);
    clouds[i]->SetAnchoredX(_cloudStarts[i] + (i % 2 == 0 ? drift : -drift));
  }

  // Never negative, even if the bar is shorter than the picture that moves along it.
  const float way = std::max(0.0f, progressBar->Height() - progressIndicator->Height());
  progressIndicator->SetAnchoredY(way * climbed);
  // The extra half height lets the fill end behind the picture.
  progressFill->SetSizeDelta({progressFill->Width(), way * climbed + progressIndicator->Height() / 2});
}

float SkarroMachine::GetInflationProgress(Seconds elapsed) const {
  const Seconds slowDuration = Config.TotalFlyDuration - fastInflateDuration;
  // A climb too short for a slow part fills evenly over its whole length. This also covers the
  // time before the first climb.
  if (slowDuration <= 0s) return ShareOf(Config.TotalFlyDuration, elapsed);
  if (elapsed <= fastInflateDuration) return elapsed / fastInflateDuration * fastInflateThreshold;
  // With 0.6 after 6 seconds and a climb of 30, the balloon is 0.3 full at 3 seconds, 0.8 at 18
  // and 1 at 30.
  return Lerp(fastInflateThreshold, 1.0f, ShareOf(slowDuration, elapsed - fastInflateDuration));
}

// Keeps the balloon, its scraps and the small balloon on the progress bar in the colour of the
// current phase.
void SkarroMachine::OnPhaseColorUpdate(Color color, float) {
  balloon->SetColor(color);
  progressIndicator->Get<Image>()->color = color;
}

}  // namespace gems

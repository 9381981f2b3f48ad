/*
 * Turns the raw position of a slider into one that sticks at whole stops, with feedback on the
 * way. A drag enters through OnSliderValueChanged, is bent by Detent, written back by Show and
 * reported by Commit once it is on a stop. Letting go commits the nearest stop, and Settle covers
 * the remaining way. Setup and SlideTo set _stopIndex themselves and so raise no StopChanged.
 */
#include "frame/bets/SnappingSlider.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/data/Amounts.h"
#include "platform/sound/HeardAt.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr float kStopEpsilon = 0.0001f;  // nearer than this is on the stop

void Feel(Feedback feedback) { FeedbackManager::Provider().Feed(feedback, {.volume = HeardAt(0.25f)}); }

}  // namespace

void SnappingSlider::OnCreate() { _slider->onChanged.Add(*this, &SnappingSlider::OnSliderValueChanged); }

void SnappingSlider::Setup(int stopCount, int index) {
  // The range comes first because NearestStop clamps to it.
  _slider->SetRange(0, static_cast<float>(std::max(0, stopCount - 1)));
  _settling.Kill();
  _travel = 0;
  _stopIndex = NearestStop(static_cast<float>(index));
  Show(static_cast<float>(_stopIndex));
}

void SnappingSlider::SlideTo(int index) {
  _travel = 0;
  _stopIndex = NearestStop(static_cast<float>(index));
  // During a drag only the index changes; the handle stays with the finger, and the release
  // decides anew.
  if (!_isDragging) Settle(_stopIndex);
}

void SnappingSlider::SimulateDrag(float value) {
  if (!_isDragging) _slider->Set(value);
}

void SnappingSlider::OnTouchDown(const Touch& /*touch*/) {
  if (!_slider->IsUsable()) return;
  _isDragging = true;
  _settling.Kill();
  DragStarted();
}

void SnappingSlider::OnTouchUp(const Touch& /*touch*/) {
  // A press that was refused because the slider was not usable has no release to handle.
  if (!std::exchange(_isDragging, false)) return;
  const int stop = NearestStop(_value);
  Commit(stop);
  Settle(stop);
}

// With a resistance of 0.22, a raw 2.1 stays at 2, 2.36 becomes 2.25, 2.5 stays 2.5 and 2.8 is
// already 3.
float SnappingSlider::Detent(float raw) const {
  const float stop = std::floor(raw), way = raw - stop;
  if (way <= resistance) return stop;
  if (way >= 1 - resistance) return stop + 1;
  return stop + (way - resistance) / (1 - 2 * resistance);
}

void SnappingSlider::OnSliderValueChanged(float raw) {
  _settling.Kill();
  const float before = _value;
  Show(Detent(raw));

  _travel += std::abs(_value - before);
  if (_travel >= tickInterval) {
    // The rest counts towards the next tick: after 0.6 there is one tick, and 0.1 remains.
    _travel = std::fmod(_travel, tickInterval);
    Feel(travelFeedback);
  }
  const int stop = NearestStop(_value);
  if (std::abs(_value - static_cast<float>(stop)) <= kStopEpsilon) Commit(stop);
}

void SnappingSlider::Show(float value) {
  _value = value;
  // Set quietly, so that writing the bent value back does not count as another drag.
  _slider->SetQuietly(value);
  ValueChanged(value);
}

void SnappingSlider::Commit(int stop) {
  if (stop == _stopIndex) return;
  _stopIndex = stop;
  _travel = 0;
  Feel(stopFeedback);
  StopChanged(stop);
}

void SnappingSlider::Settle(int stop) {
  const auto target = static_cast<float>(stop);
  _settling.Kill();
  if (std::abs(_value - target) <= kStopEpsilon) return;
  // OutBack overshoots, so ValueChanged can briefly report a value beyond the target, even past
  // the last stop.
  _settling = Tween::Value(*this, _value, target, settleDuration, Ease::OutBack,
                           [this](float value) { Show(value); });
}

int SnappingSlider::NearestStop(float value) const {
  return std::clamp(ToIntegerRounded<int>(value), 0, ToIntegerRounded<int>(_slider->max()));
}

}  // namespace gems

/*
 * Keeps the step and multiplier of one run, works out what each lane would bring and draws whether
 * it is passed.
 */
#include "games/board/vestrel/TempleRun.h"

#include <algorithm>
#include <cmath>

namespace gems {

void TempleRun::Start(const VestrelModel& model, const TempleRiskModel& risk) {
  _model = &model;
  _risk = &risk;
  _step = 0;
  _multiplier = 0;
}

float TempleRun::TargetMultiplier(int lane) const {
  // After the last step is passed, _step is one beyond the list, so the last entry is used again.
  const auto step = static_cast<size_t>(std::min<std::ptrdiff_t>(_step, std::ssize(_risk->ChanceItems) - 1));
  const TempleLaneOptionModel& option = _risk->ChanceItems[step].LaneOptions.at(lane);
  return _step == 0 ? option.Multiplier : _multiplier + option.AddMultiplier;
}

bool TempleRun::DrawPass(int lane) {
  const float held = _step == 0 ? _model->Rtp : _multiplier;
  // With 1.5 held and a lane that would give 2, the chance is 0.75, so 75 percent unless
  // MaxProbability is lower.
  const float chance = std::min(held / TargetMultiplier(lane), _model->MaxProbability);
  const int percent = static_cast<int>(std::floor(chance * 100));
  if (percent <= 0 || percent >= 100) return percent >= 100;
  return _passes.GetValue(percent) == 1;
}

void TempleRun::Pass(float multiplier) {
  _multiplier = multiplier;
  ++_step;
}

}  // namespace gems

/*
 * Keeps a snapping slider, the selected bet and its label in step. A stop reached by the player
 * selects the bet through OnBetIndexChanged, which also sends the slider there; the circle ends
 * because SlideTo raises no StopChanged. Between stops, ValueChanged can fill the label with
 * interpolated amounts.
 */
#include "frame/bets/SnappingSliderBetController.h"

#include <algorithm>

#include "foundation/util/NumberUtils.h"
#include "platform/data/Amounts.h"

namespace gems {

void SnappingSliderBetController::OnCreate() {
  BetControllerBase::OnCreate();
  snappingSlider->StopChanged.Add(*this, &SnappingSliderBetController::OnStopChanged);
  snappingSlider->ValueChanged.Add(*this, &SnappingSliderBetController::OnSliderValueChanged);
}

void SnappingSliderBetController::PrepareItems(int selectedIndex) {
  snappingSlider->Setup(static_cast<int>(bets().size()), selectedIndex);
}

void SnappingSliderBetController::OnBetIndexChanged(int index) {
  BetControllerBase::OnBetIndexChanged(index);
  snappingSlider->SlideTo(index);
  // With showIntermediateValues off, nothing else here writes the label.
  valueText->SetText(NumberUtils::ToAbbreviatedValue(CurrentBet()));
}

void SnappingSliderBetController::OnStopChanged(int index) {
  if (index != SelectedBetIndex()) OnBetIndexChanged(index);
}

void SnappingSliderBetController::OnSliderValueChanged(float value) {
  if (showIntermediateValues) valueText->SetText(NumberUtils::ToAbbreviatedValue(InterpolateBet(value)));
}

// With bets of 100, 200 and 500, a value of 1.5 gives 350. Past the last stop, `from` and `to` are
// both the last bet, so an overshoot of the slider still shows 500.
int64_t SnappingSliderBetController::InterpolateBet(float value) const {
  if (bets().empty()) return 0;
  const size_t last = bets().size() - 1;
  const size_t from = std::min(ToInteger<size_t>(value), last), to = std::min(from + 1, last);
  const double way = std::clamp(static_cast<double>(value) - static_cast<double>(from), 0.0, 1.0);
  return bets()[from] + ToInteger(way * static_cast<double>(bets()[to] - bets()[from]));
}

}  // namespace gems

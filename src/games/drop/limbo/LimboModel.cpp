/*
 * Turns a board's range steps into the list of targets a player can choose, and checks boards by
 * the same means. CreateTargetValues drops unusable ranges, walks the others in order of their
 * start, and returns rounded values, sorted and without duplicates. It throws rather than return
 * an empty list.
 */
#include "games/drop/limbo/LimboModel.h"

#include <cmath>

#include "platform/data/Format.h"

namespace gems {
namespace {

// Repeated adding of a float step drifts; without this slack the last value of a range could be
// lost.
constexpr float kEpsilon = 1e-4f;
// More than anybody steps through: a record with a mistake in it.
constexpr size_t kMostTargets = 10'000;

// Hundredths, half to even; dividing gives the float that the text "1.15" reads as.
float Round2(float value) {
  return static_cast<float>(std::nearbyint(static_cast<double>(value) * 100) / 100);
}

}  // namespace

std::vector<float> CreateTargetValues(float maxTarget, const std::vector<LimboRangeStepModel>& rangeSteps) {
  std::vector<LimboRangeStepModel> ranges;
  for (const LimboRangeStepModel& range : rangeSteps) {
    if (range.Step > 0 && range.Min < range.Max) ranges.push_back(range);
  }
  if (ranges.empty()) {
    throw std::logic_error(
        Format("Invalid limbo range_steps config for maxTarget:{0:0.##}. At least one valid range "
               "(step>0, max>min) is required.",
               maxTarget));
  }
  // Needed for the extension below, which takes the last range to be the one that starts highest.
  std::ranges::stable_sort(ranges, {}, &LimboRangeStepModel::Min);

  std::vector<float> values;
  const auto add = [&](float from, float to, float step) {
    for (float x = from; x <= to + kEpsilon && x <= maxTarget + kEpsilon; x += step) {
      // Counts across the ranges, before duplicates go. It also ends the loop when a step is too
      // small to change x.
      if (values.size() == kMostTargets) throw std::runtime_error("more than 10000 targets");
      // Only the stored value is rounded; x goes on unrounded, so rounding errors do not add up.
      values.push_back(Round2(x));
    }
  };
  for (const LimboRangeStepModel& range : ranges) add(range.Min, range.Max, range.Step);
  // A board may go beyond the last range, in its steps.
  const LimboRangeStepModel& last = ranges.back();
  // Starts one step on, as last.Max belongs to the range itself: with an end of 10, steps of 0.5
  // and a maximum of 11 it adds 10.5 and 11.
  if (maxTarget > last.Max + kEpsilon) add(last.Max + last.Step, maxTarget, last.Step);

  // Rounding can lift a value over the maximum: 2.006 becomes 2.01.
  std::erase_if(values, [&](float value) { return value > maxTarget + kEpsilon; });
  std::ranges::sort(values);
  // Ranges that touch, such as 1 to 2 and 2 to 5, both yield 2. Only neighbours are merged, hence
  // the sorting first.
  values.erase(std::unique(values.begin(), values.end()), values.end());
  // Happens when the maximum lies below the start of the lowest range.
  if (values.empty()) {
    throw std::logic_error(
        Format("Invalid limbo range_steps config for maxTarget:{0:0.##}. No target values were produced.",
               maxTarget));
  }
  return values;
}

void LimboBoardModel::Validate() const {
  if (LimboData.empty()) throw std::runtime_error("a board without results");
  // The list is thrown away; the call is made for its exceptions, so a board with unusable steps
  // is rejected here.
  CreateTargetValues(TargetMultiplier, RangeSteps);
}

}  // namespace gems

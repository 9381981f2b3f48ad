/*
 * Makes the price line point by point, each step taking the state the last one left. Every step
 * picks the band for its share of the line, moves by random noise, trend and momentum, and is then
 * held within the band or, without one, the chart's range. All draws come from the shared random
 * source, so two calls with the same settings give different lines.
 */
#include "games/specialty/ormisk/ChartPointsGenerator.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Random.h"

namespace gems {
namespace {

float Uniform() { return Random::Default().Between(0.0f, 1.0f); }

// Around 0, most within 1 of it.
float Gaussian() {
  // The lower limit keeps the logarithm finite when the draw is 0.
  const float distance = std::sqrt(-2 * std::log(std::max(Uniform(), 1e-7f)));
  return std::cos(2 * kPi * Uniform()) * distance;
}

}  // namespace

std::vector<Vec2> ChartPointsGenerator::Generate(const OrmiskChartModel& chart, int pointCount,
                                                 float pointStepSize, float scale) {
  const float volatility = chart.GeneratorSettings->Volatility;
  // Asks about the last but one point, since the step taken there makes the last one.
  const bool isHeldToTheEnd = FindBand(chart.Bands, pointCount - 2, pointCount);
  WalkState state{.CurrentVol = volatility, .VolTarget = volatility};
  std::vector<Vec2> points;
  points.reserve(static_cast<size_t>(pointCount));
  for (int i = 0; i < pointCount; ++i) {
    // The point is added before the step, so the line starts at 0 and the result of the final step
    // is not used.
    points.push_back({static_cast<float>(i) * pointStepSize, state.Point});
    if (i == pointCount - 2 && !isHeldToTheEnd) {
      state.Point = -static_cast<float>(chart.MaxMultiplier) * scale;
    } else {
      state = Step(state, FindBand(chart.Bands, i, pointCount), chart, scale);
    }
  }
  return points;
}

WalkState ChartPointsGenerator::Step(WalkState state, const OrmiskChartBandModel* band,
                                     const OrmiskChartModel& chart, float scale) {
  const OrmiskChartGeneratorSettings& settings = *chart.GeneratorSettings;
  const float range = static_cast<float>(chart.MaxMultiplier) - static_cast<float>(chart.MinMultiplier);
  const float amplitude = settings.StepFraction * range * scale;

  if (Uniform() < settings.VolRetargetChance) {
    state.VolTarget =
        Random::Default().Between(settings.VolMultiplierMin, settings.VolMultiplierMax) * settings.Volatility;
  }
  state.CurrentVol += (state.VolTarget - state.CurrentVol) * Clamp01(settings.VolDriftRate);

  const float move = (Gaussian() * state.CurrentVol + settings.TrendFactor) * amplitude;
  // A damping of 0 takes only the new move, and 1 repeats the last one.
  float next = state.Point + Lerp(move, state.PrevDelta, Clamp01(settings.MomentumDamping));
  next += settings.MicroNoiseFraction * (Uniform() - 0.5f) * amplitude;
  if (Uniform() < settings.EventProbability) {
    next += (Uniform() < 0.5f ? -1.0f : 1.0f) * settings.EventMagnitudeMultiplier * amplitude;
  }

  const float lowest = static_cast<float>(band ? band->MinMultiplier : chart.MinMultiplier) * scale;
  const float highest = static_cast<float>(band ? band->MaxMultiplier : chart.MaxMultiplier) * scale;
  // The pull comes before the bounds: with an attraction of 0.1, a price 20 above the band's
  // middle comes down by 2.
  if (band) next += settings.BandAttraction * ((lowest + highest) / 2 - next);

  // From a bound it bounces back.
  const float kept = next > highest ? highest : std::max(next, lowest);
  const float moved = kept - state.Point;
  // A step that was cut short at 5 with a bounce factor of 0.5 hands on -2.5, so momentum leads
  // away from the bound.
  state.PrevDelta = kept == next ? moved : -moved * settings.BoundaryBounceFactor;
  state.Point = kept;
  return state;
}

const OrmiskChartBandModel* ChartPointsGenerator::FindBand(const std::vector<OrmiskChartBandModel>& bands,
                                                           int pointIndex, int pointCount) {
  const float at = static_cast<float>(pointIndex) / static_cast<float>(pointCount);
  float start = 0;
  for (const OrmiskChartBandModel& band : bands) {
    const float end = start + band.DurationPercentage;
    if (start <= at && at < end) return &band;
    start = end;
  }
  return nullptr;
}

}  // namespace gems

#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

#include "foundation/draws/RandomDistribution.h"
#include "shell/config/GameRecords.h"

namespace gems {

// All multipliers of this game are whole percents of change: 0 gives the stake back, 100 doubles it, -100
// loses it.

// How a price wanders. Amplitudes are shares of the chart's range.
struct OrmiskChartGeneratorSettings {
  float TrendFactor = 0.0002f;
  float Volatility = 0.7f;
  float MomentumDamping = 0.55f;  // the share of the last move that the next one keeps
  float StepFraction = 0.055f;
  float MicroNoiseFraction = 0.004f;
  float VolDriftRate = 0.015f;
  float VolRetargetChance = 0.02f;
  float VolMultiplierMin = 0.4f, VolMultiplierMax = 1.8f;
  float EventProbability = 0.006f;
  float EventMagnitudeMultiplier = 4;
  float BandAttraction = 0.18f;
  float BoundaryBounceFactor = 0.3f;

  void Visit(auto& f) {
    f("trend_factor", TrendFactor);
    f("volatility", Volatility);
    f("momentum_damping", MomentumDamping);
    f("step_fraction", StepFraction);
    f("micro_noise_fraction", MicroNoiseFraction);
    f("vol_drift_rate", VolDriftRate);
    f("vol_retarget_chance", VolRetargetChance);
    f("vol_multiplier_min", VolMultiplierMin);
    f("vol_multiplier_max", VolMultiplierMax);
    f("event_probability", EventProbability);
    f("event_magnitude_multiplier", EventMagnitudeMultiplier);
    f("band_attraction", BandAttraction);
    f("boundary_bounce_factor", BoundaryBounceFactor);
  }
};

// For a part of the way the price keeps between two values.
struct OrmiskChartBandModel {
  float DurationPercentage = 0;  // a share: 0.25 is a quarter of the points
  int64_t MinMultiplier = 0, MaxMultiplier = 0;

  void Visit(auto& f) {
    f("duration_percentage", DurationPercentage);
    f("min_multiplier", MinMultiplier);
    f("max_multiplier", MaxMultiplier);
  }
};

struct OrmiskChartModel {
  int64_t MinMultiplier = 0, MaxMultiplier = 0;
  int MinStep = 0, MaxStep = 0;  // from so many points up to, not including, so many
  float Probability = 0;
  std::vector<OrmiskChartBandModel> Bands;  // one after the other
  std::optional<OrmiskChartGeneratorSettings> GeneratorSettings;

  void Visit(auto& f) {
    f("min_multiplier", MinMultiplier);
    f("max_multiplier", MaxMultiplier);
    f("min_step", MinStep);
    f("max_step", MaxStep);
    f("probability", Probability);
    f("bands", Bands);
    f("generator_settings", GeneratorSettings);
  }
  void Validate() const {
    if (MinStep < 2 || MaxStep <= MinStep || MaxStep > 10'000)
      throw std::runtime_error("a line has 2 to 9,999 points");
    if (!GeneratorSettings) throw std::runtime_error("a chart without generator_settings");
  }
};

struct OrmiskRiskModel {
  std::vector<OrmiskChartModel> ChartModels;

  // One of them, by weight.
  const OrmiskChartModel& GetChart() const;
  // The highest that any of them can reach.
  int64_t MaxMultiplier() const;

  void Visit(auto& f) { f("chart_models", ChartModels); }
  void Validate() const {
    if (ChartModels.empty()) throw std::runtime_error("a risk without charts");
  }

 private:
  mutable std::shared_ptr<RandomDistribution> _distribution;  // since the first draw
};

using OrmiskBoardModel = BoardOfRisks<OrmiskRiskModel>;
using OrmiskSegmentModel = SegmentOfBoards<OrmiskBoardModel>;

struct OrmiskModel : PlayCountSegmentedModelContainer<OrmiskSegmentModel> {
  float DurationCoefficient = 0;  // seconds that a flat line takes from one point to the next
  float Scale = 0;                // canvas units that stand for one percent
  float PointStepSize = 0;        // canvas units from one point to the next
  BetList Bets;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<OrmiskSegmentModel>::Visit(f);
    f("duration_coefficient", DurationCoefficient);
    f("scale", Scale);
    f("point_step_size", PointStepSize);
    f("bets", Bets);
  }
  void Validate() const {
    if (!(DurationCoefficient > 0) || !(Scale > 0) || !(PointStepSize > 0)) {
      throw std::runtime_error("duration_coefficient, scale and point_step_size must be above 0");
    }
  }
};

}  // namespace gems

#pragma once

#include <cmath>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/base/Random.h"
#include "platform/tween/Curve.h"
#include "shell/config/GameRecords.h"

namespace gems {

// As a multiplier is written: it climbs in these steps, and ends at one.
inline float ToHundredths(float multiplier) { return std::nearbyint(multiplier * 100) / 100; }

// A range of multipliers at which a flight can end, and the weight with which it is drawn.
struct FlightData {
  float MinMultiplier = 0, MaxMultiplier = 0;
  float WinProbability = 0;

  // Another one with every call.
  float RandomMultiplier() const { return Random::Default().Between(MinMultiplier, MaxMultiplier); }

  void Visit(auto& f) {
    f("min_multiplier", MinMultiplier);
    f("max_multiplier", MaxMultiplier);
    f("win_probability", WinProbability);
  }
  void Validate() const {
    if (MinMultiplier > MaxMultiplier) throw std::runtime_error("a band that ends before it begins");
  }
};

struct FlightBoardModel {
  std::vector<gems::FlightData> FlightData;
  float MaxMultiplier = 0;  // no flight goes beyond it; also the board's name
  float Speed = 0;          // by so many tiles the sky moves in the longest flight
  int64_t MaxFlightDurationMs = 0;
  std::vector<float> EaseArray;  // how the multiplier climbs, at even distances in time

  // Most boards begin at 1. One whose flights can end below that begins at 0.
  float StartMultiplier() const;
  Curve Climb() const;

  void Visit(auto& f) {
    f("flight_data", FlightData);
    f("max_multiplier", MaxMultiplier);
    f("speed", Speed);
    f("max_time_ms", MaxFlightDurationMs);
    f("ease_array", EaseArray);
  }
  void Validate() const;
};

struct FlightRiskModel {
  std::vector<FlightBoardModel> Boards;

  void Visit(auto& f) { f("boards", Boards); }
  void Validate() const {
    if (Boards.empty()) throw std::runtime_error("a risk without boards");
  }
};

// From a multiplier on, the flight is seen in another colour and its number beats in another rhythm.
struct FlightVisualPhase {
  float Threshold = 0;
  float PulseInterval = 1;  // by so much the multiplier grows between two beats
  std::string ColorHex;

  void Visit(auto& f) {
    f("threshold", Threshold);
    f("pulse_interval", PulseInterval);
    f("color", ColorHex);
  }
};

// An offer that comes up after so many plays: 0 is every time, below that never.
struct BasePlayCountRelatedModel {
  int PlayCountInterval = -1;

  void Visit(auto& f) { f("play_count_interval", PlayCountInterval); }
};

struct FlightInsuranceModel : BasePlayCountRelatedModel {
  float InsuranceMultiplier = 0;  // by so much the flight goes further

  void Visit(auto& f) {
    BasePlayCountRelatedModel::Visit(f);
    f("insurance_multiplier", InsuranceMultiplier);
  }
};

struct FreeFlightModel : BasePlayCountRelatedModel {
  int64_t BetAmount = 0;

  void Visit(auto& f) {
    BasePlayCountRelatedModel::Visit(f);
    f("bet_amount", BetAmount);
  }
};

struct FlightModel : RewardedClaimEnabledModel {
  BetList BetAmounts;
  FlightInsuranceModel Insurance;
  FreeFlightModel FreeFlight;
  std::vector<FlightRiskModel> ModelsByRisk;
  int RewardedBetStartIndex = 0xFFFF;
  std::vector<FlightVisualPhase> VisualPhases;  // by rising thresholds

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("bet_amounts", BetAmounts);
    f("insurance", Insurance);
    f("free_flight", FreeFlight);
    f("models_by_risk", ModelsByRisk);
    f("rewarded_bet_start_index", RewardedBetStartIndex);
    f("visual_phases", VisualPhases);
  }
  void Validate() const {
    if (ModelsByRisk.empty()) throw std::runtime_error("no risks");
  }
};

}  // namespace gems

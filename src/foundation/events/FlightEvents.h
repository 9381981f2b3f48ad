/*
 * Announces the stages of a flight on the event bus; start and completion are bare signals, and
 * only FlyAwayEvent carries data, a multiplier.
 */
#pragma once

#include "foundation/events/Observer.h"

namespace gems {

struct FlightStartedEvent {
  static constexpr std::string_view EventName = EventNames::FlightStarted;
};

struct FlightCompletedEvent {
  static constexpr std::string_view EventName = EventNames::FlightCompleted;
};

struct FlyAwayEvent {
  static constexpr std::string_view EventName = EventNames::FlyAway;
  float TargetMultiplier = 0;
};

}  // namespace gems

/*
 * Tells subscribers, as plain data, what happens on the chicken and mine boards.
 */
#pragma once

#include <cstdint>

#include "foundation/events/Observer.h"

namespace gems {

class BaseCharacter;
struct PlayCountSegmentedModel;

struct ChickenJumpEvent {
  static constexpr std::string_view EventName = EventNames::ChickenJumped;
  int CurrentLaneIndex = 0;
  int TotalLaneCount = 0;
  bool IsSuccessful = false;
};

struct ChickenRespawnEvent {
  static constexpr std::string_view EventName = EventNames::ChickenRespawn;
};

struct ChickenRestartEvent {
  static constexpr std::string_view EventName = EventNames::ChickenRestart;
};

struct ChickenDiedEvent {
  static constexpr std::string_view EventName = EventNames::ChickenDied;
};

struct CharacterChangeEvent {
  static constexpr std::string_view EventName = EventNames::CharacterChange;
  // Qualified because the field hides the class of the same name.
  Ref<gems::BaseCharacter> BaseCharacter;
};

struct MineBoardCompletedEvent {
  static constexpr std::string_view EventName = EventNames::MineBoardCompleted;
  bool IsWon = false;
  int RevealCount = 0;
};

struct MineSegmentChangeEvent {
  static constexpr std::string_view EventName = EventNames::MineSegmentChanged;
  // A reference, not a copy: the model must outlive the event, and a listener that needs it later
  // has to copy what it reads. No event can be made without one.
  const PlayCountSegmentedModel& Segment;
};

}  // namespace gems

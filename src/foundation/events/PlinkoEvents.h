/*
 * Tells other components how a drop of chips goes: its start with the number of chips, a chip's
 * arrival in a slot, the end, and the bonuses met on the way. Events without fields are bare
 * signals, so their type alone is the message.
 */
#pragma once

#include "foundation/events/Observer.h"

namespace gems {

class Slot;

struct PlinkoPlayEvent {
  static constexpr std::string_view EventName = EventNames::PlinkoPlay;
  int ChipCount = 0;
  bool IsRecordingPurpose = false;
};

struct PlinkoCompletedEvent {
  static constexpr std::string_view EventName = EventNames::PlinkoCompleted;
};

struct SlotCollectedChipEvent {
  static constexpr std::string_view EventName = EventNames::SlotCollectedChip;
  // The class is written gems::Slot because the member has the same name and hides it inside the
  // struct.
  Ref<gems::Slot> Slot;
};

struct BonusCollectEvent {
  static constexpr std::string_view EventName = EventNames::BonusCollect;
};

struct FreeBallsEarnedEvent {
  static constexpr std::string_view EventName = EventNames::FreeBallsEarned;
  int BallCount = 0;
};

struct MultiplyGateEarnedEvent {
  static constexpr std::string_view EventName = EventNames::MultiplyGateEarned;
};

struct MultiplyGatesClosedEvent {
  static constexpr std::string_view EventName = EventNames::MultiplyGatesClosed;
};

struct ShieldEarnedEvent {
  static constexpr std::string_view EventName = EventNames::ShieldEarned;
};

// One type for both directions: IsActive tells on from off.
struct ShieldStateChangedEvent {
  static constexpr std::string_view EventName = EventNames::ShieldStateChanged;
  int Id = 0;  // index of the shielded slot
  bool IsActive = false;
};

struct JackpotEarnedEvent {
  static constexpr std::string_view EventName = EventNames::JackpotEarned;
};

struct JackpotClosedEvent {
  static constexpr std::string_view EventName = EventNames::JackpotClosed;
};

}  // namespace gems

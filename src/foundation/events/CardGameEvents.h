/*
 * Carries the state of card games to subscribers as plain data, with the games' own types only
 * declared here.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "foundation/events/Observer.h"

namespace gems {

class BlackjackSeat;
// The fixed underlying type lets an event below hold the enumeration by value without its
// enumerators.
enum class BlackjackRoundState : int;
struct BlackjackHandOutcome;
struct HiloBetModel;

struct CardMovedNextEvent {
  static constexpr std::string_view EventName = EventNames::CardMovedNext;
  std::shared_ptr<const HiloBetModel> Bets;  // the offer for the next card
};

struct UnableToMoveNextEvent {
  static constexpr std::string_view EventName = EventNames::UnableToMoveNext;
  bool IsWon = false;
  int RemainingBetCount = 0;
};

struct BlackjackTurnChangedEvent {
  static constexpr std::string_view EventName = EventNames::BlackjackTurnChanged;
  BlackjackRoundState State{};
  Ref<BlackjackSeat> ActiveSeat;
  int ActiveHandIndex = 0;
};

struct BlackjackRoundResolvedEvent {
  static constexpr std::string_view EventName = EventNames::BlackjackRoundResolved;
  // Null until set. A listener that reads the outcomes has to include the definition of
  // BlackjackHandOutcome.
  std::shared_ptr<const std::vector<BlackjackHandOutcome>> Outcomes;  // of everybody at the table
  int64_t TotalPayout = 0;                                            // to the player
  bool IsAnyWin = false;
};

}  // namespace gems

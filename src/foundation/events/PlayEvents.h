/*
 * Describes what happens around a round of play: the choices before it, the debited bet, the
 * running state, the result, and rewarded videos with what they earn. Senders fill one of these
 * structs and pass it to Raise, which calls the subscribers of that type before it returns. The
 * structs hold their data by value, except that the video result and the shake request refer to an
 * object outside the event.
 */
#pragma once

#include <cstdint>
#include <string>

#include "foundation/events/AdPlaces.h"
#include "foundation/events/Observer.h"

namespace gems {

struct RewardedVideoShowCompleteArgs;
struct ShakeModel;

// Rewarded features of the thimbles game.
enum class RewardedFeatureType : int { RemoveCup, MultiSelect };

// A paid play was debited.
struct PlayEvent {
  static constexpr std::string_view EventName = EventNames::Play;
  int64_t BetAmount = 0;
  int RiskIndex = 0;
};

// A round has ended.
struct FinishEvent {
  static constexpr std::string_view EventName = EventNames::Finish;
  int64_t WinAmount = 0;  // 0 on a loss
  int RiskIndex = 0;
  float EarnedMultiplier = 0;
};

struct GameStateChangedEvent {
  static constexpr std::string_view EventName = EventNames::GameStateChanged;
  bool IsRunning = false;
};

struct MachineReadyEvent {
  static constexpr std::string_view EventName = EventNames::MachineReady;
};

struct BetIndexChangedEvent {
  static constexpr std::string_view EventName = EventNames::SelectedBetIndexChanged;
  int Index = 0;
};

struct BoardIndexChangedEvent {
  static constexpr std::string_view EventName = EventNames::BoardIndexChanged;
  int Index = 0;
};

struct RiskFactorChangedEvent {
  static constexpr std::string_view EventName = EventNames::RiskFactorChanged;
  int Index = 0;
};

struct RewardedSelectorUnlockedEvent {
  static constexpr std::string_view EventName = EventNames::RewardedSelectorUnlocked;
  int UnlockedIndex = 0;
  std::string PlayerDataKey;  // where the unlock is stored
};

struct RewardedPlayEarnedEvent {
  static constexpr std::string_view EventName = EventNames::RewardedPlayEarned;
  int64_t BetAmount = 0;  // of the free play
};

struct RewardedFeatureEarnedEvent {
  static constexpr std::string_view EventName = EventNames::RewardedFeatureEarned;
  // Starts at the first value, RemoveCup, so a sender that leaves it out reports that feature.
  RewardedFeatureType Feature{};
};

struct RewardedVideoRequestedEvent {
  static constexpr std::string_view EventName = EventNames::RewardedVideoRequested;
  AdPlaces Place{};

  std::string_view AdPlace() const { return NameOf(Place); }
};

struct RewardedVideoCompleteEvent {
  static constexpr std::string_view EventName = EventNames::RewardedVideoCompleted;
  // A reference, valid only as long as the object it was bound to. That is enough during Raise; a
  // subscriber that needs the arguments later has to copy them.
  const RewardedVideoShowCompleteArgs& Args;
};

struct ShakeRequestEvent {
  static constexpr std::string_view EventName = EventNames::ShakeRequest;
  const ShakeModel& Model;
};

}  // namespace gems

/*
 * Plain data for app-wide messages such as sign-in, menu changes and tutorials; components
 * subscribe by event type, and EventName ties an event to its entry in EventNames.
 */
#pragma once

#include <memory>
#include <string>

#include "foundation/events/MenuType.h"
#include "foundation/events/Observer.h"

namespace gems {

class BaseTutorial;
struct LeaderboardEntry;

// Who vouches for the player.
enum class AuthenticationType : int { Guest, Facebook, Google, Apple };

struct AuthenticationSucceedEvent {
  static constexpr std::string_view EventName = EventNames::AuthenticationSucceed;
  // The type is qualified because the field has the same name and hides it inside the struct.
  gems::AuthenticationType AuthenticationType{};
  std::string Identifier;
  std::string Token;
};

// The end of a sign-in, successful or not.
struct LoginCompletedEvent {
  static constexpr std::string_view EventName = EventNames::LoginSucceed;
  AuthenticationType AuthType{};
  std::string UserID;
  bool IsAccountLinking = false;
  std::string Error;

  // Rests on the text alone, so whoever reports a failed sign-in has to fill in an error.
  bool IsSuccess() const { return Error.empty(); }
};

struct LeaderboardRankChangedEvent {
  static constexpr std::string_view EventName = EventNames::LeaderboardRankChanged;
  // Shared and read-only, so a listener may keep the entry after the event is gone. It is null
  // until set.
  std::shared_ptr<const LeaderboardEntry> CurrentPlayerEntry;
};

// A reload from remote values has finished.
struct RemoteConfigSyncedEvent {
  static constexpr std::string_view EventName = EventNames::RemoteConfigSynced;
};

// The record of the edition's game was replaced.
struct MachineConfigChangedEvent {
  static constexpr std::string_view EventName = EventNames::MachineConfigChanged;
};

struct MenuChangedEvent {
  static constexpr std::string_view EventName = EventNames::MenuChanged;
  MenuType From = MenuType::None;
  MenuType To = MenuType::None;
};

// Carries no answer; a listener has to look the permission up for itself.
struct NotificationPermissionResponseEvent {
  static constexpr std::string_view EventName = EventNames::NotificationPermissionResponse;
};

struct TutorialStartedEvent {
  static constexpr std::string_view EventName = EventNames::TutorialStarted;
  Ref<BaseTutorial> Tutorial;
};

struct TutorialCompletedEvent {
  static constexpr std::string_view EventName = EventNames::TutorialCompleted;
  Ref<BaseTutorial> Tutorial;
};

}  // namespace gems

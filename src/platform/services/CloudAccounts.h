#pragma once

#include <string>

#include "platform/base/AppLocal.h"
#include "platform/objects/Delegate.h"
#include "platform/tasks/Task.h"

namespace gems {

// The player's account in the cloud, under which leaderboards know him. Calls that are refused or don't get
// through end with a ServiceError.
class CloudAccounts {
 public:
  static CloudAccounts& Get() { return AppLocal<CloudAccounts>(); }
  CloudAccounts();

  Task<> SignInAnonymouslyAsync();
  Task<> SignInWithGamesServiceAsync(std::string authCode);
  // Adds the games service to the account that is signed in.
  Task<> LinkWithGamesServiceAsync(std::string authCode, bool forceLink);
  void SignOut(bool clearCredentials = false);

  bool IsSignedIn() const { return _signedIn; }
  const std::string& playerId() const { return _playerId; }
  // As last heard, with a number that makes it unique: "QuietOtter#4821". Empty when there is none.
  const std::string& playerName() const { return _playerName; }

  Task<std::string> GetPlayerNameAsync(bool generateIfNone);
  Task<std::string> UpdatePlayerNameAsync(std::string name);

  Delegate<> onSessionExpired, onSignedOut;
  // After a long time without a connection the cloud wants a new sign-in.
  void ExpireSession();

 private:
  void SignIn();
  void SaveName(std::string name);
  Task<> RoundTripOfPlayer();

  std::string _playerId, _playerName;
  bool _signedIn = false;
};

}  // namespace gems

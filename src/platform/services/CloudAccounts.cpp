/*
 * Plays the cloud's accounts on this phone: the player's id and name lie in the store, while being
 * signed in lasts only for the run. Both sign-ins end in SignIn, and the calls that need a player
 * pass through RoundTripOfPlayer first. Made-up names come from a hash of the player id, and
 * SaveName keeps memory and store alike.
 */
#include "platform/services/CloudAccounts.h"

#include <algorithm>

#include "platform/base/Random.h"
#include "platform/data/Store.h"
#include "platform/services/PlayerNames.h"
#include "platform/services/ServiceError.h"

namespace gems {
namespace {

constexpr std::string_view kId = "cloud.player_id", kName = "cloud.player_name";
constexpr size_t kLongestName = 50;

void Refuse(const char* why) { throw ServiceError(ServiceError::Reason::Refused, why); }

}  // namespace

CloudAccounts::CloudAccounts()
    : _playerId(Store::Get().GetText(kId)), _playerName(Store::Get().GetText(kName)) {}

Task<> CloudAccounts::SignInAnonymouslyAsync() {
  co_await RoundTrip();
  SignIn();
}

Task<> CloudAccounts::SignInWithGamesServiceAsync(std::string authCode) {
  co_await RoundTrip();
  if (authCode.empty()) Refuse("The games service's code is empty");
  SignIn();
}

// Looks after the wait, so that a sign-out during the round trip also ends the call with an error.
Task<> CloudAccounts::RoundTripOfPlayer() {
  co_await RoundTrip();
  if (!_signedIn) throw ServiceError(ServiceError::Reason::NotSignedIn, "Nobody is signed in");
}

Task<> CloudAccounts::LinkWithGamesServiceAsync(std::string authCode, bool /*forceLink*/) {
  co_await RoundTripOfPlayer();
  if (authCode.empty()) Refuse("The games service's code is empty");
}

// One phone, one player: whichever way he comes in, it is the same account.
void CloudAccounts::SignIn() {
  // The id outlasts a plain sign-out, so a new one is made only for a first sign-in or after the
  // credentials were cleared.
  if (_playerId.empty()) {
    _playerId = Random().Guid();
    Store::Get().SetText(kId, _playerId);
  }
  _signedIn = true;
}

void CloudAccounts::SignOut(bool clearCredentials) {
  if (clearCredentials) {
    _playerId.clear();
    _playerName.clear();
    Store::Get().Delete(kId);
    Store::Get().Delete(kName);
  }
  // Tells only when somebody was signed in, and at the next update, so that listeners don't run
  // inside the caller's code.
  if (std::exchange(_signedIn, false)) Scheduler::Get().OnNextUpdate([this] { onSignedOut(); });
}

void CloudAccounts::ExpireSession() {
  if (std::exchange(_signedIn, false)) Scheduler::Get().OnNextUpdate([this] { onSessionExpired(); });
}

Task<std::string> CloudAccounts::GetPlayerNameAsync(bool generateIfNone) {
  co_await RoundTripOfPlayer();
  if (_playerName.empty() && generateIfNone) SaveName(PlayerNameFor(std::hash<std::string>()(_playerId)));
  co_return _playerName;
}

Task<std::string> CloudAccounts::UpdatePlayerNameAsync(std::string name) {
  co_await RoundTripOfPlayer();
  // Control characters count as blanks too. As signed values, the bytes of letters beyond ASCII
  // could be negative and would be refused.
  const auto isBlank = [](unsigned char c) { return c <= ' '; };
  if (name.empty() || name.size() > kLongestName || std::ranges::any_of(name, isBlank)) {
    Refuse("A name has 1 to 50 characters and no blanks");
  }
  const std::string unique = PlayerNameFor(std::hash<std::string>()(_playerId));
  // The player picks the word and the number comes from his id: "Otter" with a made-up name of
  // "QuietOtter#4821" becomes "Otter#4821". PlayerNameFor must put in a '#', else substr throws.
  SaveName(name + unique.substr(unique.find('#')));
  co_return _playerName;
}

void CloudAccounts::SaveName(std::string name) {
  _playerName = std::move(name);
  Store::Get().SetText(kName, _playerName);
}

}  // namespace gems

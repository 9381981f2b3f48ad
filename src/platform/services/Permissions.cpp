/*
 * Plays the phone's permission system: it asks through PhoneDialogs and keeps the outcome in the
 * Store under a key made from the permission's name. RequestAsync moves a permission from state to
 * state, the two queries read it, and OpenSettingsAsync can still change it once requests no
 * longer ask.
 */
#include "platform/services/Permissions.h"

#include "platform/data/Store.h"
#include "platform/services/PhoneDialogs.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

// Saved as numbers, so the order must stay: a stored 1 means DeniedOnce, a 3 Granted.
enum class State { NeverAsked, DeniedOnce, DeniedForGood, Granted };

std::string KeyOf(std::string_view permission) { return "phone.permission." + std::string(permission); }

State StateOf(std::string_view permission) {
  return static_cast<State>(Store::Get().GetInteger(KeyOf(permission)));
}
void SetState(std::string_view permission, State state) {
  Store::Get().SetInteger(KeyOf(permission), static_cast<int64_t>(state));
}

// Completes two sentences, "The app would like to ..." and "The app may ...", so it starts with a
// verb and has no full stop.
std::string Allowance(std::string_view permission) {
  if (permission.ends_with("POST_NOTIFICATIONS")) return "send you notifications";
  if (permission.ends_with("RECORD_AUDIO")) return "record sound";
  return "use this: " + std::string(permission);
}

}  // namespace

bool Permissions::IsGranted(std::string_view permission) { return StateOf(permission) == State::Granted; }

bool Permissions::ShouldShowRationale(std::string_view permission) {
  return StateOf(permission) == State::DeniedOnce;
}

Task<PermissionAnswer> Permissions::RequestAsync(std::string permission) {
  co_await NextFrame();
  const State before = StateOf(permission);
  if (before == State::Granted) co_return PermissionAnswer::Granted;
  if (before == State::DeniedForGood) co_return PermissionAnswer::Denied;

  const int answer = co_await PhoneDialogs::Get().Ask(
      {"Allow this?", "The app would like to " + Allowance(permission) + ".", {"Allow", "Don't allow"}});
  if (answer == PhoneDialogs::kDismissed) co_return PermissionAnswer::Dismissed;
  if (answer == 0) {
    SetState(permission, State::Granted);
    co_return PermissionAnswer::Granted;
  }
  // The first no stores DeniedOnce, the second DeniedForGood, and a third request ends as Denied
  // without a dialog. A dismissal has returned above and doesn't count as a no.
  SetState(permission, before == State::NeverAsked ? State::DeniedOnce : State::DeniedForGood);
  co_return PermissionAnswer::Denied;
}

Task<> Permissions::OpenSettingsAsync(std::string permission) {
  const int answer = co_await PhoneDialogs::Get().Ask(
      {"Settings", "The app may " + Allowance(permission) + ":", {"Yes", "No"}});
  // A dismissal is -1 and changes nothing; a no also takes back what was granted.
  if (answer == 0) SetState(permission, State::Granted);
  if (answer == 1) SetState(permission, State::DeniedForGood);
}

}  // namespace gems

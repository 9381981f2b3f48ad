/*
 * Keeps the player's data in memory as a map and moves it to and from one stored document. Events
 * change only the map; nothing is written until Save is called.
 */
#include "shell/profile/PrefsAccountService.h"

namespace gems {

PrefsAccountService::PrefsAccountService() {
  Observer::Get<LoginCompletedEvent>().SubscribePrimary(*this, &PrefsAccountService::OnLoginCompleted);
  Observer::Get<PlayerDataUpdateRequestEvent>().SubscribePrimary(*this,
                                                                 &PrefsAccountService::OnUpdateRequested);
}

void PrefsAccountService::Load() {
  // Stored values replace those in the map; keys that the document lacks stay.
  _document.Load([this](const std::string& key, const Json& value) { _properties[key] = value; });
}

void PrefsAccountService::Save() {
  Json::Object members;
  for (const auto& [key, value] : _properties) members.push_back({key, value});
  _document.Save(std::move(members));
}

void PrefsAccountService::OnLoginCompleted(const LoginCompletedEvent& login) {
  // Linking an account keeps the id the player already has.
  if (login.IsSuccess() && !login.IsAccountLinking) UpdateProperty("id", login.UserID);
}

void PrefsAccountService::OnUpdateRequested(const PlayerDataUpdateRequestEvent& request) {
  UpdateProperty(request.Key, request.Value);
}

}  // namespace gems

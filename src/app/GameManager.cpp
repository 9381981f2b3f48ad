/*
 * Takes the app from an empty scene to a running home screen, and saves it on the way out. The
 * constructor makes the account, sign-in and leaderboards and links them in the context. OnStart
 * then sets off three tasks that don't wait for each other; the longest loads profile and
 * configuration, shows the home screen, and leaves cloud services and advert settings for later.
 */
#include "app/GameManager.h"

#include "frame/menu/BaseMainMenu.h"
#include "platform/services/CloudPlatform.h"
#include "platform/services/ContentUpdates.h"
#include "platform/tasks/Waits.h"
#include "services/adverts/AdMedianHelper.h"
#include "services/analytics/AnalyticFactory.h"
#include "services/device/NativeUtilsFactory.h"
#include "services/push/PushNotificationHelper.h"
#include "shell/config/RemoteConfigManager.h"
#include "ui/menus/MenuManager.h"

namespace gems {

// Everybody's creation callback may read the profile and the configuration, so they are there before the first.
GameManager::GameManager()
    : _account(Owned<AccountViewModel>::Make()),
      _authManager(Owned<AuthenticationManager>::Make()),
      _leaderboards(Owned<Leaderboards>::Make([this] { return SignInAsync(); })) {
  // The context gets plain pointers, while the Owned members keep the objects alive.
  _context.account = _account.get();
  _context.configs = &GameConfigs::Instance();
  _context.authManager = _authManager.get();
  _context.leaderboardManager = _leaderboards.get();
  // Quitting saves, so this object goes last: what others still credit while they quit gets into
  // the profile.
  Scene::Get().lastToQuit = this;
}

void GameManager::OnStart() {
  MenuManager::Service().InitializeAsync().Forget();
  UpdateContentCatalog().Forget();
  InitializeAsync().Forget();
}

Task<> GameManager::InitializeAsync() {
  // The waits for frames, time and the home screen carry this token, because the code after them
  // uses members of this object.
  const CancellationToken token = DestroyToken();
  co_await NextFrame(token);
  AnalyticFactory::Instance().Touch();
  RemoteConfigManager::InitializeAsync().Forget();
  NativeUtilsFactory::Instance()->Touch();
  AdMedianHelper& adverts = AdMedianHelper::Instance();
  // Null stands for a missing menu as well as for one of another type. The start ends here then,
  // since the steps below use home unchecked.
  auto* home = dynamic_cast<BaseMainMenu*>(MenuManager::Service().GetMenu(MenuType::Main));
  if (!home) throw std::logic_error("The scene has no home screen");
  home->LoadMachineData();

  _account->InitializeAccount();
  _account->InitializeInventory();
  // Needs the account set up above, and must exist before LoadCatalogue brings purchases that were
  // never delivered.
  _purchases = Owned<PurchaseDelivery>::Make(*_account);
  GameConfigs& configs = GameConfigs::Instance();
  co_await configs.Load();
  configs.ReloadFromRemote().Forget();

  // None of these may keep the player from his game.
  Guarded("Welcome gems", [&] { _account->TryClaimFirstSessionReward(); });
  Guarded("Adverts", [&] { adverts.Enable(); });
  Guarded("Analytics", [&] { _analyticHelper = Owned<AnalyticHelper>::Make(); });
  Guarded("Push notifications", [] { PushNotificationHelper::Instance().Touch(); });
  MenuManager::Navigate(MenuType::Main);
  // The stored remote configuration is confirmed once the home screen really shows, so a start
  // that fails earlier doesn't confirm it.
  co_await Until([home] { return home->IsShowing(); }, token);
  RemoteConfigManager::ConfirmStored().Forget();

  // What the player does not wait for comes once the home screen stands.
  co_await Delay(1s, token);
  // Not awaited, so a slow sign-in can't hold up the adverts: their settings load about 1 + 5 = 6
  // seconds after the home screen shows.
  InitializeCloudServicesAsync().Forget();
  co_await Delay(5s, token);
  adverts.LoadAdSettingsAsync();
}

Task<> GameManager::InitializeCloudServicesAsync() {
  // With it comes what was paid for and never delivered, whether or not anybody can sign in.
  PurchaseService::Get().LoadCatalogue();
  co_await CloudPlatform::InitializeAsync();
  co_await SignInAsync();
  _leaderboards->InitializeAsync().Forget();
  if (_authManager->IsLoggedIn() && !_account->IsPlayGamesLinked()) {
    _authManager->LinkAccountAsync(AuthenticationType::Google, true).Forget();
  }
}

Task<> GameManager::SignInAsync() {
  const bool isLinked = _account->IsPlayGamesLinked();
  // While a login runs, callers get the same task, even if the link has changed since. Once it has
  // completed, the next call starts a new one, so a failed attempt can be repeated.
  if (_signIn.completed()) {
    _signIn = _authManager->LoginAsync(isLinked ? AuthenticationType::Google : AuthenticationType::Guest);
  }
  return _signIn;
}

Task<> GameManager::UpdateContentCatalog() {
  const auto changed = co_await ContentUpdates::CheckAsync();
  if (!changed.empty()) co_await ContentUpdates::UpdateAsync(changed);
}

void GameManager::Save() {
  _account->SaveData(true);
  GameConfigs::Instance().Save();
}

// Losing focus saves too, so a process that is ended in the background without OnQuit has already
// written its state.
void GameManager::OnFocus(bool hasFocus) {
  if (!hasFocus) Save();
}

}  // namespace gems

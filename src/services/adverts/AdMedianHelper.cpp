/*
 * Reacts to advert, config, game and inventory events and decides when the banner or an
 * interstitial goes up. Settings flow from the remote config into stored text, and from there
 * through Init into AdMedian, whose OnInit event brings up the banner and starts the interstitial
 * timer. Loads are answered by events, so an attempt that finds nothing loaded asks for a load,
 * and the load event runs the same attempt again. Enable has to come before Init, since it adds
 * the handlers that carry this chain on.
 */
#include "services/adverts/AdMedianHelper.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/logging/Logger.h"
#include "foundation/saving/PrefsUtils.h"
#include "foundation/util/StringUtils.h"
#include "platform/services/Device.h"
#include "services/analytics/AnalyticFactory.h"
#include "shell/config/LobbyModels.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr const char* kSettingsKey = "ad_settings";
constexpr const char* kBannerPlace = "main_lobby_banner";
constexpr const char* kInterstitialPlace = "main_lobby_interstitial";

AdMedian& Adverts() { return AdMedian::Instance(); }
AnalyticFactory& Analytics() { return AnalyticFactory::Instance(); }
bool HasRemoveAds() { return AppContext::Get().account->HasRemoveAds(); }

std::string Status(StatusCode status) { return StringUtils::ToLowerEnglish(status); }

// Empty text is not parsed and gives none. When the constructor throws, emplace leaves the
// optional empty, so a caller has one thing to test.
std::optional<AdSettingsResponseView> ReadSettings(const std::string& text) {
  std::optional<AdSettingsResponseView> settings;
  if (!text.empty()) Guarded("Advert settings", [&] { settings.emplace(text); });
  return settings;
}

}  // namespace

AdMedianHelper::AdMedianHelper() : _adTimer(0, 0, {}, {*this, &AdMedianHelper::OnAdTimerOver}) {}

void AdMedianHelper::Enable() {
  _isAutoAdEnabled = RemoteConfigManager::GetUsableConfig(RemoteConfigKeys::IsAutoAdEnabled, false);
  Adverts().OnInit.Add(*this, &AdMedianHelper::OnInit);
  Adverts().OnInterstitialLoadCompleteEvent.Add(*this, &AdMedianHelper::OnInterstitialLoaded);
  Adverts().OnInterstitialShowCompleteEvent.Add(*this, &AdMedianHelper::OnInterstitialShown);
  Adverts().OnRewardedVideoShowCompleteEvent.Add(*this, &AdMedianHelper::OnRewardedVideoShown);
  Adverts().OnRewardedVideoLoadCompleteEvent.Add(*this, &AdMedianHelper::OnRewardedVideoLoaded);
  Adverts().OnBannerLoadCompleteEvent.Add(*this, &AdMedianHelper::OnBannerLoaded);
  RemoteConfigManager::OnConfigChanged().Add(*this, &AdMedianHelper::OnConfigChanged);
  Observer::Get<GameStateChangedEvent>().Subscribe(*this, &AdMedianHelper::OnGameStateChanged);
  // This waits for the purchase that takes the adverts away; a player who already has it gives
  // nothing to wait for.
  if (!HasRemoveAds())
    Observer::Get<InventoryUpdateEvent>().Subscribe(*this, &AdMedianHelper::OnInventoryUpdated);
}

// --- Settings

Task<> AdMedianHelper::LoadAdSettings() {
  // Phones with little memory get fewer adverts.
  const auto lowDevice = co_await RemoteConfigManager::GetConfigAsync<std::optional<AdsLowDeviceModel>>(
      std::string(RemoteConfigKeys::AdsLowDeviceModel), true);
  // Without a low-device model in the config the phone counts as a normal one.
  const bool isLow = lowDevice && lowDevice->IsDeviceLowEnd(Device::Get().memoryMB);
  const auto text = co_await RemoteConfigManager::GetConfigAsync<std::string>(
      std::string(isLow ? RemoteConfigKeys::AdsConfigLowDevices : RemoteConfigKeys::AdsConfig), true);
  if (!ReadSettings(text)) {
    LogError("Invalid adSettings : {}", text);
    throw std::invalid_argument("Invalid adSettings");
  }
  // Stored only after it has proved readable, so a bad download leaves the earlier text in place.
  // It must come before Init, which reads the stored text and not this variable.
  PrefsUtils::SetValue(kSettingsKey, text);
  if (!Adverts().IsInit()) Init();
}

void AdMedianHelper::Init() {
  auto settings = ReadSettings(PrefsUtils::GetValue(kSettingsKey, std::string()));
  Analytics().AdMedianInitialize(settings ? "valid" : "invalid_settings");
  if (!settings) return;
  // Taken before the settings are moved away and before AdMedian starts, because OnInit hands it
  // to the timer.
  _interstitialFrequency = settings->Interstitial.Frequency;
  Adverts().Init(*std::move(settings), true);
}

void AdMedianHelper::OnInit() {
  Analytics().AdMedianInitialize("success");
  TryToShowBanner();
  StartInterstitialAdTimer();
}

void AdMedianHelper::OnConfigChanged() {
  const bool isEnabled = RemoteConfigManager::GetUsableConfig(RemoteConfigKeys::IsAutoAdEnabled, false);
  // exchange stores the new value and returns the old one, so an unchanged switch leaves a running
  // timer alone. Before AdMedian is ready just the flag changes, and OnInit starts the timer
  // later.
  if (std::exchange(_isAutoAdEnabled, isEnabled) == isEnabled) return;
  if (Adverts().IsInit()) StartInterstitialAdTimer();
}

// --- Interstitials

void AdMedianHelper::StartInterstitialAdTimer() {
  // Stopping first lets a new wait begin from zero, and it also ends the timer once automatic
  // adverts are off or bought away.
  _adTimer.Stop();
  if (_isAutoAdEnabled && !HasRemoveAds()) _adTimer.Start(static_cast<double>(_interstitialFrequency));
}

void AdMedianHelper::OnAdTimerOver() { TryToShowInterstitial(kInterstitialPlace); }

// True means that a show was requested; false may also mean that a start or a load has begun. With
// automatic adverts off, a running game gives false and a finished one goes on; with them on, the
// game's state doesn't matter.
bool AdMedianHelper::TryToShowInterstitial(const std::string& place) {
  if (HasRemoveAds() || (!_isGameFinished && !_isAutoAdEnabled)) return false;
  // Kept because load results name no place: OnInterstitialLoaded tries again with this one, so
  // the latest request wins.
  _lastRequestedPlace = place;
  if (!Adverts().IsInit()) {
    Init();
    return false;
  }
  if (!Adverts().IsLoaded(place)) {
    LoadInterstitial(place);  // tries again when it is there
    return false;
  }
  if (MenuManager::Service().CurrentMenu() != MenuType::Main) return false;
  const auto* tutorials = ServiceManager::TryGet<ITutorialService>();
  if (tutorials && tutorials->CurrentTutorial()) {
    StartInterstitialAdTimer();  // a lesson stays uncovered, however long it takes
    return false;
  }
  // The waiting time is checked after the load, so an advert can be fetched while that time still
  // runs.
  if (Adverts().CanShowAd(place, true) != StatusCode::Success) return false;
  Analytics().ShowInterstitial(place);
  // OnInterstitialShown starts the wait anew, so the time on screen doesn't count towards it.
  _adTimer.Stop();
  Adverts().ShowInterstitial(place);
  return true;
}

void AdMedianHelper::LoadInterstitial(const std::string& place) {
  if (Adverts().IsInit() && Adverts().IsConsentReady()) Adverts().LoadInterstitial(place);
}

void AdMedianHelper::OnInterstitialLoaded(const InterstitialLoadCompleteArgs& load) {
  if (!load.IsSuccess()) return Analytics().InterstitialShowComplete(Status(load.Status));
  Logger::LogInfo("Ad load completed: " + load.ToString(), LogTags::Ads);
  TryToShowInterstitial(_lastRequestedPlace);
}

void AdMedianHelper::OnInterstitialShown(const InterstitialShowCompleteArgs& show) {
  Analytics().InterstitialShowComplete(Status(show.Status));
  StartInterstitialAdTimer();
}

void AdMedianHelper::OnGameStateChanged(const GameStateChangedEvent& change) {
  if (!_isAutoAdEnabled) _isGameFinished = !change.IsRunning;
}

// --- The banner

bool AdMedianHelper::TryToShowBanner() {
  // Stays set until a purchase hides the banner, so later load events don't show it a second time.
  if (_isBannerOnScreen) return false;
  if (HasRemoveAds()) {
    Analytics().BannerLoadComplete(kBannerPlace, "removed_ads");
    return false;
  }
  if (!Adverts().IsLoaded(kBannerPlace)) {
    Adverts().LoadBanner(kBannerPlace);
    return false;
  }
  _isBannerOnScreen = true;
  Adverts().ShowBanner(kBannerPlace);
  return true;
}

void AdMedianHelper::OnBannerLoaded(const BannerLoadCompleteArgs& load) {
  if (load.IsSuccess()) {
    TryToShowBanner();
  } else {
    Analytics().BannerLoadComplete(kBannerPlace, Status(load.Status));
  }
}

void AdMedianHelper::OnInventoryUpdated(const InventoryUpdateEvent&) {
  if (!HasRemoveAds()) return;
  // Hides the banner only if it was shown, and clears the flag in the same step. After that there
  // is nothing left to watch, so the handler removes itself.
  if (std::exchange(_isBannerOnScreen, false)) Adverts().HideBanner(kBannerPlace);
  Observer::Get<InventoryUpdateEvent>().Unsubscribe(*this, &AdMedianHelper::OnInventoryUpdated);
}

// --- Videos

void AdMedianHelper::OnRewardedVideoLoaded(const RewardedVideoLoadCompleteArgs& load) {
  if (load.IsSuccess()) Logger::LogInfo("Ad load completed: " + load.ToString(), LogTags::Ads);
}

void AdMedianHelper::OnRewardedVideoShown(const RewardedVideoShowCompleteArgs& show) {
  Analytics().RewardedVideoShowComplete(show.Place, Status(show.Status));
  // Raised for failed and skipped videos too, so a listener has to look at Args.Status before it
  // gives a reward.
  Raise(RewardedVideoCompleteEvent{.Args = show});
}

}  // namespace gems

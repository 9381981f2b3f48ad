#pragma once

#include <functional>
#include <optional>
#include <string>

#include "platform/tasks/Task.h"
#include "services/adverts/SdkMediator.h"

namespace gems {

// Through which the whole app shows adverts. A request names a place; what the settings don't allow at this
// moment is refused inside the call, everything else is answered later. Both come as the same events.
class AdMedian : public Object {
 public:
  static AdMedian& Instance() { return AppLocal<AdMedian>(); }
  AdMedian();

  // Once in a run; settings that arrive later count from the next start.
  void Init(AdSettingsResponseView adSettings, bool hasUserConsent);
  bool IsInit() const { return _impl.IsInited(); }
  bool IsAutoLoadEnable() const { return _adSettings && _adSettings->IsAutoLoadEnable; }
  bool IsConsentReady() const;

  // Whether the place may show its advert now.
  StatusCode CanShowAd(std::string_view place, bool checkFrequency);
  bool IsLoadInProgress(std::string_view place);
  bool IsLoaded(std::string_view place);

  void LoadBanner(std::string_view place);
  void ShowBanner(std::string_view place);
  void HideBanner(std::string_view place);
  void LoadInterstitial(std::string_view place);
  void ShowInterstitial(std::string_view place);
  void LoadRewardedVideo(std::string_view place);
  void ShowRewardedVideo(std::string_view place);

  // An interstitial or a video covers the screen.
  bool IsAnyFullScreenAdOn = false;

  Delegate<> OnInit;
  Delegate<const BannerLoadCompleteArgs&> OnBannerLoadCompleteEvent;
  Delegate<const BannerShowCompleteArgs&> OnBannerShowCompleteEvent;
  Delegate<const InterstitialLoadCompleteArgs&> OnInterstitialLoadCompleteEvent;
  Delegate<const InterstitialShowCompleteArgs&> OnInterstitialShowCompleteEvent;
  Delegate<const RewardedVideoLoadCompleteArgs&> OnRewardedVideoLoadCompleteEvent;
  Delegate<const RewardedVideoShowCompleteArgs&> OnRewardedVideoShowCompleteEvent;

 private:
  // None: asked for, and answered later.
  std::optional<StatusCode> Load(std::string_view place, AD_UNIT_TYPES unitType);
  std::optional<StatusCode> Show(std::string_view place, AD_UNIT_TYPES unitType);

  void OnMediatorInit(bool success);
  Task<> InitAgainLater(Seconds wait);
  void OnFullScreenDisplay() { IsAnyFullScreenAdOn = true; }
  void OnInterstitialShowComplete(const InterstitialShowCompleteArgs& show);
  void OnRewardedShowComplete(const RewardedVideoShowCompleteArgs& show);

  SdkMediator _impl;
  std::optional<AdSettingsResponseView> _adSettings;
  size_t _failedInits = 0;
  bool _hasUserConsent = false;
};

}  // namespace gems

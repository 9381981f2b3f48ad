#pragma once

#include <array>
#include <string>
#include <vector>

#include "platform/services/AdvertSdk.h"
#include "services/adverts/AdResults.h"
#include "services/adverts/AdSettings.h"

namespace gems {

enum class AdStates { None, Loading, OnScreen };

// Speaks with the advert service: turns requests into its calls and its notices into results. A video reports
// exactly one result, whatever notices come.
class SdkMediator : public Object {
 public:
  SdkMediator();

  void Init(const std::vector<std::string>& adUnitIds, bool hasUserConsent);
  bool IsInited() const { return _sdk.IsInitialized(); }
  bool IsConsentReady() const { return _isConsentReady; }
  AdStates GetAdState(AD_UNIT_TYPES unitType) const { return _states.at(static_cast<size_t>(unitType)); }

  bool IsLoaded(const std::string& adUnitId, AD_UNIT_TYPES unitType) const;
  void LoadAd(const std::string& adUnitId, AD_UNIT_TYPES unitType);
  void ShowAd(const std::string& adUnitId, AD_UNIT_TYPES unitType, const std::string& placement);
  void HideBanner(const std::string& adUnitId);

  Delegate<bool> OnInit;  // whether it worked
  Delegate<const BannerLoadCompleteArgs&> OnBannerLoadComplete;
  Delegate<const BannerShowCompleteArgs&> OnBannerShowComplete;
  Delegate<const InterstitialLoadCompleteArgs&> OnInterstitialLoadComplete;
  Delegate<const InterstitialShowCompleteArgs&> OnInterstitialShowComplete;
  Delegate<const RewardedVideoLoadCompleteArgs&> OnRewardedLoadComplete;
  Delegate<const RewardedVideoShowCompleteArgs&> OnRewardedShowComplete;
  Delegate<> OnFullScreenDisplay;

 private:
  void SetState(AD_UNIT_TYPES unitType, AdStates state) { _states.at(static_cast<size_t>(unitType)) = state; }
  void OnSdkInitialized(bool success);
  void ListenToInterstitials();
  void ListenToRewardedVideos();
  void ListenToBanners();
  void CompleteRewardedShow(const AdvertInfo& advert);

  AdvertSdk& _sdk = AdvertSdk::Get();
  std::array<AdStates, 4> _states{};
  bool _isConsentReady = false;
  // The last one failed to display and has to be loaded anew, whatever the service says.
  bool _isNeedForceLoadInterstitial = false, _isNeedForceLoadRewarded = false;
  StatusCode _lastRewardedShowResult = StatusCode::Success;
  bool _lastRewardedShowCompleted = true;
  bool _isBannerLoaded = false, _isBannerCreated = false;
};

}  // namespace gems

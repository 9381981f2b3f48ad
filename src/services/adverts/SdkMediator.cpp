/*
 * Translates the callbacks of the advert SDK into load and show events with the app's own result
 * types, and tracks a state for each advert type. The constructor attaches the listeners, Init
 * starts the SDK, and from then on LoadAd and ShowAd only make requests whose outcome arrives
 * through those listeners. Interstitials and videos share one pattern, but a video gathers its
 * result over several callbacks before it is reported once.
 */
#include "services/adverts/SdkMediator.h"

#include <utility>

namespace gems {
namespace {

template <typename Args>
Args Loaded(const AdvertInfo& advert) {
  Args args;
  args.AdUnitId = advert.adUnitId;
  args.AdFormat = advert.format;
  args.NetworkName = advert.network;
  args.CreativeIdentifier = advert.creativeId;
  return args;
}

// The enum has int as its fixed underlying type, so a network code without a name survives the
// cast unchanged.
template <typename Args>
Args Failed(int code) {
  Args args;
  args.Status = static_cast<StatusCode>(code);
  return args;
}

template <typename Args>
Args Shown(StatusCode status, const std::string& place) {
  Args args;
  args.Status = status;
  args.Place = place;
  return args;
}

}  // namespace

SdkMediator::SdkMediator() {
  // Attached before Init can start the SDK, so no answer comes without a listener.
  _sdk.onInitialized.Add(*this, &SdkMediator::OnSdkInitialized);
  ListenToInterstitials();
  ListenToRewardedVideos();
  ListenToBanners();
}

void SdkMediator::Init(const std::vector<std::string>& adUnitIds, bool hasUserConsent) {
  _sdk.SetUserConsent(hasUserConsent);
  _sdk.Initialize(adUnitIds);
}

void SdkMediator::OnSdkInitialized(bool success) {
  // Set after a failed start as well, and before OnInit so that its handlers already see it.
  _isConsentReady = true;
  OnInit(success);
}

// After a failed display the force flag makes a full-screen advert count as not loaded, whatever
// the SDK says, until LoadAd clears it. The banner answer ignores the unit id, as one flag stands
// for the one banner.
bool SdkMediator::IsLoaded(const std::string& adUnitId, AD_UNIT_TYPES unitType) const {
  switch (unitType) {
    case AD_UNIT_TYPES::BANNER: return _isBannerLoaded;
    case AD_UNIT_TYPES::INTERSTITIAL:
      return !_isNeedForceLoadInterstitial && _sdk.interstitials.IsReady(adUnitId);
    case AD_UNIT_TYPES::REWARDED_VIDEO:
      return !_isNeedForceLoadRewarded && _sdk.rewardedVideos.IsReady(adUnitId);
    default: return false;
  }
}

void SdkMediator::LoadAd(const std::string& adUnitId, AD_UNIT_TYPES unitType) {
  // A banner that exists is not created again; HideBanner has to destroy it first.
  if (unitType == AD_UNIT_TYPES::NATIVE || (unitType == AD_UNIT_TYPES::BANNER && _isBannerCreated)) return;
  // Set before the SDK is called, so that a callback from inside that call isn't overwritten with
  // Loading.
  SetState(unitType, AdStates::Loading);
  if (unitType == AD_UNIT_TYPES::INTERSTITIAL) {
    _isNeedForceLoadInterstitial = false;
    _sdk.interstitials.Load(adUnitId);
  } else if (unitType == AD_UNIT_TYPES::REWARDED_VIDEO) {
    _isNeedForceLoadRewarded = false;
    _sdk.rewardedVideos.Load(adUnitId);
  } else {
    _isBannerLoaded = false;
    _isBannerCreated = true;
    _sdk.banners.Create(adUnitId);
    _sdk.banners.SetBackgroundColor(adUnitId, Color::Clear());
  }
}

void SdkMediator::ShowAd(const std::string& adUnitId, AD_UNIT_TYPES unitType, const std::string& placement) {
  switch (unitType) {
    case AD_UNIT_TYPES::BANNER: return _sdk.banners.Show(adUnitId);
    case AD_UNIT_TYPES::INTERSTITIAL: return _sdk.interstitials.Show(adUnitId, placement);
    case AD_UNIT_TYPES::REWARDED_VIDEO:
      SetState(unitType, AdStates::OnScreen);  // already now: a second request would take this one's result
      // Both are reset before Show, so nothing left from the previous video can close or colour
      // this one.
      _lastRewardedShowCompleted = false;
      _lastRewardedShowResult = StatusCode::UnknownError;
      return _sdk.rewardedVideos.Show(adUnitId, placement);
    default: return;
  }
}

void SdkMediator::HideBanner(const std::string& adUnitId) {
  _sdk.banners.Hide(adUnitId);
  _sdk.banners.Destroy(adUnitId);
  // Lets the next LoadAd create a banner again.
  _isBannerCreated = false;
}

void SdkMediator::ListenToInterstitials() {
  constexpr auto kType = AD_UNIT_TYPES::INTERSTITIAL;
  FullScreenAdverts& adverts = _sdk.interstitials;
  adverts.onLoaded.Add(*this, [this](const AdvertInfo& advert) {
    SetState(kType, AdStates::None);
    OnInterstitialLoadComplete(Loaded<InterstitialLoadCompleteArgs>(advert));
  });
  adverts.onLoadFailed.Add(*this, [this](const std::string&, int code) {
    SetState(kType, AdStates::None);
    OnInterstitialLoadComplete(Failed<InterstitialLoadCompleteArgs>(code));
  });
  adverts.onDisplayed.Add(*this, [this](const AdvertInfo&) {
    SetState(kType, AdStates::OnScreen);
    OnFullScreenDisplay();
  });
  // Counts as a load that failed: the next attempt loads another one.
  adverts.onDisplayFailed.Add(*this, [this](int code, const AdvertInfo&) {
    _isNeedForceLoadInterstitial = true;
    OnInterstitialLoadComplete(Failed<InterstitialLoadCompleteArgs>(code));
  });
  adverts.onHidden.Add(*this, [this](const AdvertInfo& advert) {
    // The state is cleared before the event goes out, so a handler that asks at once finds no
    // advert on screen.
    SetState(kType, AdStates::None);
    OnInterstitialShowComplete(Shown<InterstitialShowCompleteArgs>(StatusCode::Success, advert.placement));
  });
}

void SdkMediator::ListenToRewardedVideos() {
  constexpr auto kType = AD_UNIT_TYPES::REWARDED_VIDEO;
  FullScreenAdverts& adverts = _sdk.rewardedVideos;
  adverts.onLoaded.Add(*this, [this](const AdvertInfo& advert) {
    SetState(kType, AdStates::None);
    OnRewardedLoadComplete(Loaded<RewardedVideoLoadCompleteArgs>(advert));
  });
  adverts.onLoadFailed.Add(*this, [this](const std::string&, int code) {
    SetState(kType, AdStates::None);
    OnRewardedLoadComplete(Failed<RewardedVideoLoadCompleteArgs>(code));
  });
  adverts.onDisplayed.Add(*this, [this](const AdvertInfo&) {
    SetState(kType, AdStates::OnScreen);
    _lastRewardedShowResult = StatusCode::UserSkipped;  // until the reward comes
    OnFullScreenDisplay();
  });
  adverts.onRewardReceived.Add(*this,
                               [this](const AdvertInfo&) { _lastRewardedShowResult = StatusCode::Success; });
  adverts.onDisplayFailed.Add(*this, [this](int code, const AdvertInfo& advert) {
    // The force flag is set before the result is reported, so a handler already sees the video as
    // not loaded. With code -4205 the show ends as AdDisplayFailed.
    _isNeedForceLoadRewarded = true;
    _lastRewardedShowResult = static_cast<StatusCode>(code);
    CompleteRewardedShow(advert);
  });
  adverts.onHidden.Add(*this, [this](const AdvertInfo& advert) { CompleteRewardedShow(advert); });
}

// Both a failed display and hiding lead here, and the first of them reports; exchange turns the
// second away. A video that is displayed, rewarded and hidden goes from UnknownError to
// UserSkipped to Success, and without the reward it ends as UserSkipped.
void SdkMediator::CompleteRewardedShow(const AdvertInfo& advert) {
  if (std::exchange(_lastRewardedShowCompleted, true)) return;
  SetState(AD_UNIT_TYPES::REWARDED_VIDEO, AdStates::None);
  OnRewardedShowComplete(Shown<RewardedVideoShowCompleteArgs>(_lastRewardedShowResult, advert.placement));
}

void SdkMediator::ListenToBanners() {
  constexpr auto kType = AD_UNIT_TYPES::BANNER;
  BannerAdverts& banners = _sdk.banners;
  banners.onLoaded.Add(*this, [this](const AdvertInfo& advert) {
    SetState(kType, AdStates::None);
    _isBannerLoaded = true;
    OnBannerLoadComplete(Loaded<BannerLoadCompleteArgs>(advert));
  });
  banners.onLoadFailed.Add(*this, [this](const std::string&, int code) {
    SetState(kType, AdStates::None);
    OnBannerLoadComplete(Failed<BannerLoadCompleteArgs>(code));
  });
  // For a banner OnScreen means expanded, not just visible, and its show event comes when it
  // collapses again.
  banners.onExpanded.Add(*this, [this](const AdvertInfo&) { SetState(kType, AdStates::OnScreen); });
  banners.onCollapsed.Add(*this, [this](const AdvertInfo& advert) {
    SetState(kType, AdStates::None);
    OnBannerShowComplete(Shown<BannerShowCompleteArgs>(StatusCode::Success, advert.placement));
  });
}

}  // namespace gems

/*
 * Stands between the game and the ad mediator in _impl and decides for a named place whether an ad
 * may be loaded or shown. Load and Show return a status when the answer is known at once, and
 * nothing when the mediator's event will bring it later. Either way the caller hears of it through
 * the same complete events. Init has to come first, as the checks read the settings that it keeps.
 */
#include "services/adverts/AdMedian.h"

#include <algorithm>
#include <utility>

#include "foundation/saving/PrefsUtils.h"
#include "platform/base/Log.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr const char* kConsentKey = "isConsentReady";
constexpr Seconds kRetryDelays[] = {10s, 20s, 30s, 60s};  // the last one again and again

template <typename Args>
Args Refused(StatusCode status, std::string_view place) {
  Args args;
  args.Status = status;
  args.Place = place;
  return args;
}

}  // namespace

AdMedian::AdMedian() {
  _impl.OnInit.Add(*this, &AdMedian::OnMediatorInit);
  _impl.OnFullScreenDisplay.Add(*this, &AdMedian::OnFullScreenDisplay);
  _impl.OnInterstitialShowComplete.Add(*this, &AdMedian::OnInterstitialShowComplete);
  _impl.OnRewardedShowComplete.Add(*this, &AdMedian::OnRewardedShowComplete);
  _impl.OnInterstitialLoadComplete.Add(
      *this, [this](const InterstitialLoadCompleteArgs& load) { OnInterstitialLoadCompleteEvent(load); });
  _impl.OnRewardedLoadComplete.Add(
      *this, [this](const RewardedVideoLoadCompleteArgs& load) { OnRewardedVideoLoadCompleteEvent(load); });
  _impl.OnBannerLoadComplete.Add(
      *this, [this](const BannerLoadCompleteArgs& load) { OnBannerLoadCompleteEvent(load); });
  _impl.OnBannerShowComplete.Add(
      *this, [this](const BannerShowCompleteArgs& show) { OnBannerShowCompleteEvent(show); });
}

// --- The start

void AdMedian::Init(AdSettingsResponseView adSettings, bool hasUserConsent) {
  // Retries go on with the settings and the consent of the first call, so a later call is dropped.
  if (_adSettings) return LogWarning("Adsettings is already set. Do not call multiple times");
  _adSettings = std::move(adSettings);
  _hasUserConsent = hasUserConsent;
  _impl.Init(_adSettings->GetAdUnitIds(), hasUserConsent);
}

void AdMedian::OnMediatorInit(bool success) {
  if (!success) {
    // The count goes up after its use: failures wait 10, 20, 30 and 60 seconds, and the fifth gets
    // min(4, 3) = 3, so 60 again.
    const size_t attempt = std::min(_failedInits++, std::size(kRetryDelays) - 1);
    return InitAgainLater(kRetryDelays[attempt]).Forget();
  }
  _failedInits = 0;
  // Stored beyond this run, so IsConsentReady is true in the next one before the mediator is up.
  PrefsUtils::SetValue(kConsentKey, true);
  OnInit();
}

Task<> AdMedian::InitAgainLater(Seconds wait) {
  // The token ends the wait together with this object, so that Init is not called on a destroyed
  // one.
  co_await RealDelay(wait, DestroyToken());
  _impl.Init(_adSettings->GetAdUnitIds(), _hasUserConsent);
}

bool AdMedian::IsConsentReady() const {
  return PrefsUtils::GetValue(kConsentKey, false) || _impl.IsConsentReady();
}

// --- The gate

StatusCode AdMedian::CanShowAd(std::string_view place, bool checkFrequency) {
  // The first check that fails gives the status, and the order matters: the place is read only
  // once settings and place are known to exist. A place with 3 displays of at most 3 is refused.
  if (!_impl.IsInited() || !_adSettings) return StatusCode::NotInitiatedYet;
  const AdPlace* adPlace = _adSettings->GetAdPlace(place);
  if (!adPlace) return StatusCode::PlaceNotExist;
  if (adPlace->DisplayCount >= adPlace->MaxDisplay) return StatusCode::MaxDisplayCountReached;
  const BaseOfAdSettings& type = _adSettings->GetAdSettingsByUnitType(adPlace->AdUnitType);
  if (!type.Status) return StatusCode::AdUnitDisabled;
  // Load passes false, so an ad can be fetched while the pause between two showings still runs.
  if (checkFrequency && !type.DoesFrequencyReady()) return StatusCode::AdUnitFrequencyNotReady;
  if (checkFrequency && !adPlace->DoesFrequencyReady()) return StatusCode::AdPlaceFrequencyNotReady;
  return StatusCode::Success;
}

std::optional<StatusCode> AdMedian::Load(std::string_view place, AD_UNIT_TYPES unitType) {
  if (const StatusCode status = CanShowAd(place, false); status != StatusCode::Success) return status;
  // Not null, as CanShowAd has just found the place.
  const AdPlace& adPlace = *_adSettings->GetAdPlace(place);
  if (adPlace.AdUnitType != unitType) return StatusCode::AdUnitTypeMismatch;
  // Success counts as an answer too, so the caller gets the complete event at once although
  // nothing is loaded now.
  if (_impl.IsLoaded(adPlace.AdUnitId, unitType)) return StatusCode::Success;
  // The state belongs to the unit type and not to the place: while a load of the type runs, no
  // second one is started, and the result is the same as if it had been.
  if (_impl.GetAdState(unitType) != AdStates::Loading) _impl.LoadAd(adPlace.AdUnitId, unitType);
  return std::nullopt;
}

std::optional<StatusCode> AdMedian::Show(std::string_view place, AD_UNIT_TYPES unitType) {
  if (const StatusCode status = CanShowAd(place, true); status != StatusCode::Success) return status;
  const AdPlace& adPlace = *_adSettings->GetAdPlace(place);
  if (adPlace.AdUnitType != unitType) return StatusCode::AdUnitTypeMismatch;
  // Holds back interstitials and rewarded videos while either kind is on; banners are let through.
  if (unitType != AD_UNIT_TYPES::BANNER && IsAnyFullScreenAdOn)
    return StatusCode::FullScreenAdAlreadyOnScreen;
  if (_impl.GetAdState(unitType) == AdStates::OnScreen) return StatusCode::AdAlreadyScreen;
  if (!_impl.IsLoaded(adPlace.AdUnitId, unitType)) return StatusCode::AdNotLoadedYetForShowing;
  _impl.ShowAd(adPlace.AdUnitId, unitType, adPlace.Name);
  return std::nullopt;
}

bool AdMedian::IsLoadInProgress(std::string_view place) {
  const AdPlace* adPlace = _adSettings ? _adSettings->GetAdPlace(place) : nullptr;
  // Goes by the unit type, so it is true for all places of a type that is loading.
  return adPlace && _impl.GetAdState(adPlace->AdUnitType) == AdStates::Loading;
}

bool AdMedian::IsLoaded(std::string_view place) {
  const AdPlace* adPlace = _adSettings ? _adSettings->GetAdPlace(place) : nullptr;
  return adPlace && _impl.IsLoaded(adPlace->AdUnitId, adPlace->AdUnitType);
}

// --- Requests

void AdMedian::LoadBanner(std::string_view place) {
  // The event of a refused load carries the status but not the place.
  if (const auto refusal = Load(place, AD_UNIT_TYPES::BANNER))
    OnBannerLoadCompleteEvent({{.Status = *refusal}});
}

void AdMedian::LoadInterstitial(std::string_view place) {
  if (const auto refusal = Load(place, AD_UNIT_TYPES::INTERSTITIAL)) {
    OnInterstitialLoadCompleteEvent({{.Status = *refusal}});
  }
}

void AdMedian::LoadRewardedVideo(std::string_view place) {
  if (const auto refusal = Load(place, AD_UNIT_TYPES::REWARDED_VIDEO)) {
    OnRewardedVideoLoadCompleteEvent({{.Status = *refusal}});
  }
}

void AdMedian::ShowBanner(std::string_view place) {
  if (const auto refusal = Show(place, AD_UNIT_TYPES::BANNER)) {
    OnBannerShowCompleteEvent(Refused<BannerShowCompleteArgs>(*refusal, place));
  }
}

void AdMedian::HideBanner(std::string_view place) {
  const AdPlace* adPlace = _adSettings ? _adSettings->GetAdPlace(place) : nullptr;
  // Passes no gate, so a banner can be taken down even when its place may no longer show one.
  if (adPlace) _impl.HideBanner(adPlace->AdUnitId);
}

void AdMedian::ShowInterstitial(std::string_view place) {
  if (const auto refusal = Show(place, AD_UNIT_TYPES::INTERSTITIAL)) {
    OnInterstitialShowComplete(Refused<InterstitialShowCompleteArgs>(*refusal, place));
  }
}

void AdMedian::ShowRewardedVideo(std::string_view place) {
  if (const auto refusal = Show(place, AD_UNIT_TYPES::REWARDED_VIDEO)) {
    OnRewardedShowComplete(Refused<RewardedVideoShowCompleteArgs>(*refusal, place));
  }
}

void AdMedian::OnInterstitialShowComplete(const InterstitialShowCompleteArgs& show) {
  IsAnyFullScreenAdOn = false;
  // Refusals from ShowInterstitial arrive here too, even before Init, when _adSettings is still
  // empty; the check keeps them from reaching it.
  if (show.IsSuccess()) _adSettings->Showed(show.Place);
  OnInterstitialShowCompleteEvent(show);
}

void AdMedian::OnRewardedShowComplete(const RewardedVideoShowCompleteArgs& show) {
  IsAnyFullScreenAdOn = false;
  // A refused or failed video is not reported to the settings as shown.
  if (show.IsSuccess()) _adSettings->Showed(show.Place);
  OnRewardedVideoShowCompleteEvent(show);
}

}  // namespace gems

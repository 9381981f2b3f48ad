/*
 * Describes how loads and shows of adverts ended, in the form that SdkMediator fills in and the
 * AdMedian events hand to their listeners. One enum holds both the app's own codes and those cast
 * from the advert network, so a status may have a value that is not listed. Load results tell
 * about the advert, show results about the place.
 */
#pragma once

#include <string>

#include "platform/data/EnumNames.h"

namespace gems {

// How a request for an advert ended. Codes of the advert network that have no name here pass through as they
// are.
enum class StatusCode : int {
  // The default in both result structs: a result that nobody gives a code counts as a success,
  // which is how SdkMediator reports a finished load.
  Success = 0,
  NotSupported = 1000,
  // SdkMediator gives this to a rewarded video when its show is requested, until a later callback
  // replaces it.
  UnknownError = 1001,
  FullScreenAdAlreadyOnScreen = 1002,
  NotInitiatedYet = 1003,
  PlaceNotExist = 1004,
  AdUnitNotExist = 1005,
  AdUnitDisabled = 1006,
  AdUnitFrequencyNotReady = 1007,
  AdPlaceFrequencyNotReady = 1008,
  AdNetworkSDKNotInitialized = 1009,
  LoadInProgress = 1010,
  MaxDisplayCountReached = 1011,
  AdAlreadyScreen = 1012,
  AdNotLoadedYetForShowing = 1013,
  // A rewarded video holds this from its display on, and changes to Success when the reward comes.
  UserSkipped = 1014,
  AdUnitTypeMismatch = 1015,
  Unspecified = -1,
  NoFill = 204,
  AdLoadFailed = -5001,
  AdDisplayFailed = -4205,
  NetworkError = -1000,
  NetworkTimeout = -1001,
  NoNetwork = -1009,
  // Not the same value as FullScreenAdAlreadyOnScreen (1002), so a test for one doesn't match the
  // other.
  FullscreenAdAlreadyShowing = -23,
  FullscreenAdNotReady = -24,
  NoActivity = -5601,
  DontKeepActivitiesEnabled = -5602,
};

// A code added above needs a row here as well, or it has no name and its number is printed
// instead.
template <>
struct EnumNames<StatusCode> {
  static constexpr std::pair<StatusCode, std::string_view> table[] = {
      {StatusCode::Success, "Success"},
      {StatusCode::NotSupported, "NotSupported"},
      {StatusCode::UnknownError, "UnknownError"},
      {StatusCode::FullScreenAdAlreadyOnScreen, "FullScreenAdAlreadyOnScreen"},
      {StatusCode::NotInitiatedYet, "NotInitiatedYet"},
      {StatusCode::PlaceNotExist, "PlaceNotExist"},
      {StatusCode::AdUnitNotExist, "AdUnitNotExist"},
      {StatusCode::AdUnitDisabled, "AdUnitDisabled"},
      {StatusCode::AdUnitFrequencyNotReady, "AdUnitFrequencyNotReady"},
      {StatusCode::AdPlaceFrequencyNotReady, "AdPlaceFrequencyNotReady"},
      {StatusCode::AdNetworkSDKNotInitialized, "AdNetworkSDKNotInitialized"},
      {StatusCode::LoadInProgress, "LoadInProgress"},
      {StatusCode::MaxDisplayCountReached, "MaxDisplayCountReached"},
      {StatusCode::AdAlreadyScreen, "AdAlreadyScreen"},
      {StatusCode::AdNotLoadedYetForShowing, "AdNotLoadedYetForShowing"},
      {StatusCode::UserSkipped, "UserSkipped"},
      {StatusCode::AdUnitTypeMismatch, "AdUnitTypeMismatch"},
      {StatusCode::Unspecified, "Unspecified"},
      {StatusCode::NoFill, "NoFill"},
      {StatusCode::AdLoadFailed, "AdLoadFailed"},
      {StatusCode::AdDisplayFailed, "AdDisplayFailed"},
      {StatusCode::NetworkError, "NetworkError"},
      {StatusCode::NetworkTimeout, "NetworkTimeout"},
      {StatusCode::NoNetwork, "NoNetwork"},
      {StatusCode::FullscreenAdAlreadyShowing, "FullscreenAdAlreadyShowing"},
      {StatusCode::FullscreenAdNotReady, "FullscreenAdNotReady"},
      {StatusCode::NoActivity, "NoActivity"},
      {StatusCode::DontKeepActivitiesEnabled, "DontKeepActivitiesEnabled"},
  };
};

// The name, or the number of a code without one.
std::string StatusText(StatusCode status);

// Knows no place: several places may share what was loaded.
struct AdLoadCompleteArgs {
  StatusCode Status = StatusCode::Success;
  // Only of a new advert.
  std::string AdUnitId, AdFormat, NetworkName, CreativeIdentifier;

  bool IsSuccess() const { return Status == StatusCode::Success; }
  std::string ToString() const;
};
// Nothing in the data tells the kind of advert; the type alone does, and so handlers and delegates
// for different kinds stay apart.
struct BannerLoadCompleteArgs : AdLoadCompleteArgs {};
struct InterstitialLoadCompleteArgs : AdLoadCompleteArgs {};
struct RewardedVideoLoadCompleteArgs : AdLoadCompleteArgs {};

// For an interstitial SdkMediator sends Success as soon as it is hidden; for a rewarded video
// Success means that the reward was received, not merely that the video was on screen.
struct AdShowCompleteArgs {
  StatusCode Status = StatusCode::Success;
  std::string Place;

  bool IsSuccess() const { return Status == StatusCode::Success; }
};
struct BannerShowCompleteArgs : AdShowCompleteArgs {};
struct InterstitialShowCompleteArgs : AdShowCompleteArgs {};
struct RewardedVideoShowCompleteArgs : AdShowCompleteArgs {};

}  // namespace gems

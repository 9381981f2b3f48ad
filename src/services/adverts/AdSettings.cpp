/*
 * Turns the settings text into limits per advert type and per place, and keeps the times from
 * which waiting is measured. The constructor reads the types before the places, because a place
 * without its own ad unit borrows the default of its type. Afterwards Showed stamps the place and
 * its type, and RemainingTimeForFrequency measures from those stamps. The text forms of the load
 * results are built here too.
 */
#include "services/adverts/AdSettings.h"

#include <algorithm>
#include <stdexcept>

#include "platform/app/Clock.h"
#include "platform/data/Records.h"
#include "services/adverts/AdResults.h"
#include "services/adverts/JsonDictUtils.h"

namespace gems {
namespace {

using JsonDictUtils::TryToGetOrDefault;

constexpr int64_t kTypeFrequency = 10'000, kPlaceFrequency = 1'000;
constexpr int kMaxDisplay = 1000;

// A missing section becomes an empty object, so each field takes its default: adverts on, 10,000
// ms between shows, no default unit.
BaseOfAdSettings ReadType(const Json& root, std::string_view member) {
  const Json settings = TryToGetOrDefault(root, member, Json::Object());
  BaseOfAdSettings type;
  type.Status = TryToGetOrDefault(settings, "status", true);
  type.Frequency = TryToGetOrDefault(settings, "frequency", kTypeFrequency);
  type.DefaultAdUnit = TryToGetOrDefault(settings, "default_ad_unit", std::string());
  return type;
}

}  // namespace

int64_t AdFrequency::RemainingTimeForFrequency() const {
  // The clock counts seconds, Frequency milliseconds. With Frequency 10,000, a show at 50.0 and
  // now 53.5, elapsed is 3,500 and 6,500 remain; from 60.0 on it is 0. The cast drops part
  // milliseconds, so the wait never ends early.
  const auto elapsed = static_cast<int64_t>((Clock::Get().ExactRealtime() - _lastOnScreenTime) * 1000);
  return std::max<int64_t>(0, Frequency - elapsed);
}

void AdFrequency::Showed() { _lastOnScreenTime = Clock::Get().ExactRealtime(); }

AdSettingsResponseView::AdSettingsResponseView(std::string_view text) {
  const Json root = Json::Parse(text);
  if (!root.AsObject()) throw JsonError("expected an object, found " + std::string(root.KindName()));
  Banner = ReadType(root, "banner_settings");
  Interstitial = ReadType(root, "interstitial_settings");
  RewardedVideo = ReadType(root, "rewarded_video_settings");
  IsAutoLoadEnable = TryToGetOrDefault(root, "autoLoad", true);
  SyncFullScreenShowTime = TryToGetOrDefault(root, "syncFullScreenShowTimes", true);

  for (const auto& [name, settings] : TryToGetOrDefault(root, "ad_places", Json::Object())) {
    // A place that is no object rejects the whole text, while a single field of the wrong kind is
    // logged and takes its default.
    if (!settings.AsObject())
      throw JsonError(name + ": expected an object, found " + std::string(settings.KindName()));
    AdPlace place;
    place.Name = name;
    place.AdUnitType = static_cast<AD_UNIT_TYPES>(TryToGetOrDefault(settings, "adUnitTypeId", 1));
    place.Frequency = TryToGetOrDefault(settings, "frequency", kPlaceFrequency);
    const auto units = TryToGetOrDefault(settings, "adunits", Json::List());
    if (!units.empty()) {
      // Just the first unit of the list counts; further ones are ignored.
      const Json& unit = units.front();
      if (!unit.AsObject()) throw JsonError(name + ".adunits: expected an object");
      place.AdUnitId = TryToGetOrDefault(unit, "adunit_id", std::string());
      place.MaxDisplay = TryToGetOrDefault(unit, "max_display", kMaxDisplay);
    } else {
      // Throws for a type without settings of its own, such as NATIVE (3), and that ends the whole
      // construction.
      place.AdUnitId = GetAdSettingsByUnitType(place.AdUnitType).DefaultAdUnit;
      place.MaxDisplay = kMaxDisplay;
    }
    // The first place of a name stays and a later duplicate is dropped.
    if (!GetAdPlace(name)) AdPlaces.push_back(std::move(place));
  }
}

// Null for an unknown name. The pointer leads into AdPlaces and must not be kept across a change
// of that vector's size.
AdPlace* AdSettingsResponseView::GetAdPlace(std::string_view name) {
  const auto place = std::ranges::find(AdPlaces, name, &AdPlace::Name);
  return place == AdPlaces.end() ? nullptr : &*place;
}

// Places may share a unit, so units A, B, A give A, B, in the order of first use.
std::vector<std::string> AdSettingsResponseView::GetAdUnitIds() const {
  std::vector<std::string> ids;
  for (const AdPlace& place : AdPlaces) {
    if (std::ranges::find(ids, place.AdUnitId) == ids.end()) ids.push_back(place.AdUnitId);
  }
  return ids;
}

BaseOfAdSettings& AdSettingsResponseView::GetAdSettingsByUnitType(AD_UNIT_TYPES unitType) {
  switch (unitType) {
    case AD_UNIT_TYPES::BANNER: return Banner;
    case AD_UNIT_TYPES::INTERSTITIAL: return Interstitial;
    case AD_UNIT_TYPES::REWARDED_VIDEO: return RewardedVideo;
    default: throw std::out_of_range("unitType " + std::to_string(static_cast<int>(unitType)));
  }
}

void AdSettingsResponseView::Showed(std::string_view name) {
  AdPlace* place = GetAdPlace(name);
  if (!place) return;
  place->Showed();
  GetAdSettingsByUnitType(place->AdUnitType).Showed();
  // With the sync on, an interstitial also makes videos wait, and the other way round. Banners
  // stamp just their own type.
  if (SyncFullScreenShowTime && place->AdUnitType != AD_UNIT_TYPES::BANNER) {
    Interstitial.Showed();
    RewardedVideo.Showed();
  }
}

// 204 gives "NoFill", while 205 has no name and gives "205".
std::string StatusText(StatusCode status) {
  const std::string_view name = NameOf(status);
  return name.empty() ? std::to_string(static_cast<int>(status)) : std::string(name);
}

std::string AdLoadCompleteArgs::ToString() const {
  return "Status:" + StatusText(Status) + " AdUnitId:" + AdUnitId + " AdFormat:" + AdFormat +
         " NetworkName:" + NetworkName;
}

}  // namespace gems

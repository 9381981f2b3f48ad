#include "services/adverts/AdSettings.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/util/CollectionUtils.h"
#include "platform/app/Clock.h"
#include "platform/base/Log.h"
#include "platform/data/Records.h"
#include "services/adverts/AdResults.h"

namespace gems {
namespace {

constexpr int64_t kTypeFrequency = 10'000, kPlaceFrequency = 1'000;
constexpr int kMaxDisplay = 1000;

const Json kEmptyObject{Json::Object()};

// Numbers, texts of numbers and booleans stand for each other; what does not convert is logged.
template <typename T>
T Get(const Json& object, std::string_view member, T defaultValue) {
  const Json* value = object.Find(member);
  if (!value || value->IsNull()) return defaultValue;
  // Two different fallbacks tell a failure from a value that happens to be the default.
  if constexpr (std::same_as<T, std::string>) {
    if (const std::string* text = value->AsString()) return *text;
  } else {
    const T a = CollectionUtils::TryConvert(*value, T{0}), b = CollectionUtils::TryConvert(*value, T{1});
    if (a == b) return a;
  }
  LogError("Advert settings: \"{}\" is {}", member, value->KindName());
  return defaultValue;
}

const Json& GetObject(const Json& object, std::string_view member) {
  const Json* value = object.Find(member);
  return value && value->AsObject() ? *value : kEmptyObject;
}

BaseOfAdSettings ReadType(const Json& settings) {
  BaseOfAdSettings type;
  type.Status = Get(settings, "status", true);
  type.Frequency = Get(settings, "frequency", kTypeFrequency);
  type.DefaultAdUnit = Get(settings, "default_ad_unit", std::string());
  return type;
}

}  // namespace

int64_t AdFrequency::RemainingTimeForFrequency() const {
  const auto elapsed = static_cast<int64_t>((Clock::Get().ExactRealtime() - _lastOnScreenTime) * 1000);
  return std::max<int64_t>(0, Frequency - elapsed);
}

void AdFrequency::Showed() { _lastOnScreenTime = Clock::Get().ExactRealtime(); }

AdSettingsResponseView::AdSettingsResponseView(std::string_view text) {
  const Json root = Json::Parse(text);
  if (!root.AsObject()) throw JsonError("expected an object, found " + std::string(root.KindName()));
  Banner = ReadType(GetObject(root, "banner_settings"));
  Interstitial = ReadType(GetObject(root, "interstitial_settings"));
  RewardedVideo = ReadType(GetObject(root, "rewarded_video_settings"));
  IsAutoLoadEnable = Get(root, "autoLoad", true);
  SyncFullScreenShowTime = Get(root, "syncFullScreenShowTimes", true);

  for (const auto& [name, settings] : *GetObject(root, "ad_places").AsObject()) {
    if (!settings.AsObject()) throw JsonError(name + ": expected an object, found " + std::string(settings.KindName()));
    AdPlace place;
    place.Name = name;
    place.AdUnitType = static_cast<AD_UNIT_TYPES>(Get(settings, "adUnitTypeId", 1));
    place.Frequency = Get(settings, "frequency", kPlaceFrequency);
    const Json* units = settings.Find("adunits");
    if (units && units->AsList() && !units->AsList()->empty()) {
      const Json& unit = units->AsList()->front();
      if (!unit.AsObject()) throw JsonError(name + ".adunits: expected an object");
      place.AdUnitId = Get(unit, "adunit_id", std::string());
      place.MaxDisplay = Get(unit, "max_display", kMaxDisplay);
    } else {
      place.AdUnitId = GetAdSettingsByUnitType(place.AdUnitType).DefaultAdUnit;
      place.MaxDisplay = kMaxDisplay;
    }
    if (!GetAdPlace(name)) AdPlaces.push_back(std::move(place));
  }
}

AdPlace* AdSettingsResponseView::GetAdPlace(std::string_view name) {
  const auto place = std::ranges::find(AdPlaces, name, &AdPlace::Name);
  return place == AdPlaces.end() ? nullptr : &*place;
}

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
  if (SyncFullScreenShowTime && place->AdUnitType != AD_UNIT_TYPES::BANNER) {
    Interstitial.Showed();
    RewardedVideo.Showed();
  }
}

std::string StatusText(StatusCode status) {
  const std::string_view name = NameOf(status);
  return name.empty() ? std::to_string(static_cast<int>(status)) : std::string(name);
}

std::string AdLoadCompleteArgs::ToString() const {
  return "Status:" + StatusText(Status) + " AdUnitId:" + AdUnitId + " AdFormat:" + AdFormat +
         " NetworkName:" + NetworkName;
}

}  // namespace gems

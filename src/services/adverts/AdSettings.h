#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Json.h"

namespace gems {

enum class AD_UNIT_TYPES : int { BANNER, INTERSTITIAL, REWARDED_VIDEO, NATIVE };

// The least time between two shows. The first one, too, waits that long from the start of the app.
class AdFrequency {
 public:
  int64_t Frequency = 0;  // ms of real time

  int64_t RemainingTimeForFrequency() const;
  bool DoesFrequencyReady() const { return RemainingTimeForFrequency() == 0; }
  void Showed();

 private:
  double _lastOnScreenTime = 0;
};

// What holds for all adverts of one type.
struct BaseOfAdSettings : AdFrequency {
  bool Status = true;  // off: no adverts of this type
  std::string DefaultAdUnit;
};

// One place in the app where an advert can be shown.
struct AdPlace : AdFrequency {
  std::string Name;
  std::string AdUnitId;
  int MaxDisplay = 0;
  int DisplayCount = 0;
  AD_UNIT_TYPES AdUnitType = AD_UNIT_TYPES::INTERSTITIAL;
};

// The advert settings as they come from afar. Raises an error for a text that can't be used.
class AdSettingsResponseView {
 public:
  explicit AdSettingsResponseView(std::string_view text);

  BaseOfAdSettings Banner, Interstitial, RewardedVideo;
  bool IsAutoLoadEnable = true;        // videos may be loaded before the player asks for one
  bool SyncFullScreenShowTime = true;  // interstitials and videos share their waiting time
  std::vector<AdPlace> AdPlaces;

  AdPlace* GetAdPlace(std::string_view name);
  std::vector<std::string> GetAdUnitIds() const;
  BaseOfAdSettings& GetAdSettingsByUnitType(AD_UNIT_TYPES unitType);
  // A full-screen advert was shown to its end.
  void Showed(std::string_view name);
};

}  // namespace gems

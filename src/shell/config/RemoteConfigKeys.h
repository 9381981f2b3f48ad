#pragma once

#include <string_view>

namespace gems {

// The keys that are read one by one. What GameConfigs loads is listed there.
struct RemoteConfigKeys {
  static constexpr std::string_view StartingChip = "starting_chip";
  static constexpr std::string_view PrivacyPolicy = "privacy_policy";
  static constexpr std::string_view TermsOfUse = "terms_of_use";
  static constexpr std::string_view RateUs = "rate_us";
  static constexpr std::string_view RecommendedVersion = "recommended_version";
  static constexpr std::string_view RewardedPlayModel = "rewarded_play_model";
  static constexpr std::string_view LeaderboardModel = "leaderboard_model";
  static constexpr std::string_view AdsConfig = "ads_config";
  static constexpr std::string_view AdsConfigLowDevices = "ads_config_low_devices";
  static constexpr std::string_view AdsLowDeviceModel = "ads_low_device_model";
  static constexpr std::string_view IsAutoAdEnabled = "is_auto_ad_enabled";
  static constexpr std::string_view CharacterSelection = "character_selection";
  static constexpr std::string_view Character = "character";
};

}  // namespace gems

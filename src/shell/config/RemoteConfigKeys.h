/*
 * Names the values that RemoteConfigManager looks up. A lookup goes by the text alone, first among
 * the remote values and then among the built-in ones, where it is the name of a file under config
 * up to the first dot. A key that neither side holds gives the caller's default without an error,
 * so a text changed only here goes unnoticed. Until the next change of the configuration,
 * GetConfig must read a key as the same type as the first time, or it throws.
 */
#pragma once

#include <string_view>

namespace gems {

// What can be tuned from afar. Each game names the key of its own record beside its GameKind.
struct RemoteConfigKeys {
  // Loaded by GameConfigs.
  static constexpr std::string_view PelmarExperience = "pelmar_experience";
  static constexpr std::string_view BoardFeaturesResetInterval = "board_features_reset_interval";
  static constexpr std::string_view DownloadAppUrl = "download_app_url";
  static constexpr std::string_view MainMenuRewardedVideoReward = "main_menu_rewarded_video_reward";
  static constexpr std::string_view Rating = "rating";
  // The text counts in a lookup, not the constant's name: it must match the remote key and the
  // built-in file name letter by letter.
  static constexpr std::string_view InsufficientBalance = "insuffient_balance";
  // This constant shares its name with a record type in gems, as some others here do. The prefix
  // RemoteConfigKeys:: tells the key from the type.
  static constexpr std::string_view MoreAppsModel = "more_apps_model";
  static constexpr std::string_view LuckyChest = "lucky_chest_model";
  static constexpr std::string_view FortuneWheel = "fortune_wheel";
  static constexpr std::string_view SpecialWheel = "special_wheel";
  static constexpr std::string_view Levels = "level_models";
  // For the edition "limbo", a file config/limbo/iap_products.json would go over
  // config/iap_products.json, and a remote value before both.
  static constexpr std::string_view Products = "iap_products";
  static constexpr std::string_view EndlessChainModel = "endless_chain_model";
  static constexpr std::string_view DailyRewardModel = "daily_reward_model";
  static constexpr std::string_view Tutorials = "tutorials";
  static constexpr std::string_view ShieldModel = "shield_model";
  static constexpr std::string_view Character = "character";
  static constexpr std::string_view IsRewardedLockClickable = "rewarded_lock_clickable";
  static constexpr std::string_view FreeBallsModel = "free_balls_model";
  static constexpr std::string_view ControlGroupDesign = "control_group_design";
  static constexpr std::string_view MultiplyGateModel = "multiply_gate_model";
  static constexpr std::string_view JackpotModel = "jackpot_model";
  static constexpr std::string_view HyperDriveModel = "hyper_drive_model";
  static constexpr std::string_view RemoveCupModel = "remove_cup_model";
  static constexpr std::string_view MultiSelectModel = "multi_select_model";
  static constexpr std::string_view StreakBarModel = "streak_bar_model";
  static constexpr std::string_view FreezeModel = "freeze_model";
  static constexpr std::string_view GoldenGoalModel = "golden_goal_model";
  static constexpr std::string_view BonusModel = "bonus_model_v2";
  static constexpr std::string_view AutoLB = "auto_lb";

  // Read one by one.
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
  static constexpr std::string_view RocketFlightType = "rocket_flight_type";
  static constexpr std::string_view VontraBackground = "vontra_background";
};

}  // namespace gems

/*
 * Names the entries of the account service's property map, through which player data is read,
 * changed and saved. A key alone does not tell the type: that is set by the getter in
 * AccountViewModel, together with the default for a missing entry. Two equal keys would overwrite
 * each other.
 */
#pragma once

namespace gems {

// The keys of the player's stored data: short, and never to be changed.
struct PlayerDataKeys {
  // PrefsAccountService spells this key and the next one out itself, so they must stay the same
  // there.
  static constexpr const char* ID = "id";
  static constexpr const char* DisplayName = "displayName";
  static constexpr const char* SoundSetting = "ss";
  static constexpr const char* VibrationSetting = "vs";
  static constexpr const char* Level = "lv";
  static constexpr const char* Experience = "exp";
  // Missing reads as true, so a new profile counts as a first session.
  static constexpr const char* FirstSession = "fs";
  static constexpr const char* NextFortuneWheelRunTime = "lfwr";
  static constexpr const char* NextBoardFeatureResetTime = "nbfrt";
  static constexpr const char* LastRatedAppVersion = "lrav";
  static constexpr const char* TotalPlayCount = "scc";
  static constexpr const char* BonusUsage = "bu";
  static constexpr const char* BoardSelectionTutorialShown = "bstc";
  static constexpr const char* PendingLevelUpCount = "pluc";
  // Holds a whole RewardedPlayUsage record, not just the count.
  static constexpr const char* RewardedPlayRemainingUsage = "rpru";
  // This and the next hold lists of numbers; a missing one reads as a single 0.
  static constexpr const char* LastUnlockedRiskIndexByBoard = "lurfibb";
  static constexpr const char* LastUnlockedBoardIndexByRisk = "lubibr";
  static constexpr const char* LastUnlockedBoardIndex = "lubi";
  static constexpr const char* LastUnlockedRiskIndex = "luri";
  static constexpr const char* LeaderboardVersionID = "lrv";
  static constexpr const char* LeaderboardScore = "lrs";
  static constexpr const char* IsNameSet = "ins";
  static constexpr const char* CountryCode = "cc";
  static constexpr const char* LastLuckyChestIndex = "llci";
  static constexpr const char* LastUnlockedMineIndex = "lumi";
  static constexpr const char* EndlessChainUsage = "ecu";
  static constexpr const char* TutorialProgression = "tp";
  static constexpr const char* IsPlayGamesLinked = "ipgl";
  static constexpr const char* LastFreeBallsUsageTime = "lfbut";
  static constexpr const char* BestScore = "bs";
  static constexpr const char* LastUnlockedBetIndex = "lubeti";
  // A bit mask in an int; 0 when nothing is stored.
  static constexpr const char* IndividualBetOptionUnlocks = "ibou";
  static constexpr const char* SelectedCharacterIndex = "pollarn_character_index";
  static constexpr const char* LastShieldUsageTime = "lsut";
  static constexpr const char* LastJackpotUsageTime = "ljut";
  static constexpr const char* LastMultiplyGateUsageTime = "lmgut";
  static constexpr const char* LastHyperDriveUsageTime = "lhdut";
  // In ticks since the year 1, while the times of the features are milliseconds since 1970.
  static constexpr const char* LastLoginDate = "lld";
  static constexpr const char* DailyRewardUsage = "dru";
  static constexpr const char* LastStreak = "lsi";
};

}  // namespace gems

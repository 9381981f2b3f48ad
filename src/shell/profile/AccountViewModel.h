#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "foundation/timer/IntervalEventSender.h"
#include "platform/tasks/Task.h"
#include "shell/config/UsageRecords.h"
#include "shell/profile/PlayerDataKeys.h"
#include "shell/profile/PrefsAccountService.h"
#include "shell/profile/PrefsInventoryService.h"

namespace gems {

// What the profile reports to analytics; whoever does that registers in the service manager.
class IProfileReports {
 public:
  virtual ~IProfileReports() = default;
  virtual void BalanceUpdate(int balance) = 0;
  virtual void BalanceChange(int64_t amount, const std::string& currency, const std::string& place) = 0;
  virtual void LevelUp(int level) = 0;
};

// The player's profile, which every component reads. Nobody writes to it: gems change with GemSpentEvent and
// GemPurchasedEvent, everything else with PlayerDataUpdateRequestEvent, and both have taken effect when the
// raise returns.
//
// A frame that has changed what the player owns ends with a save, so a killed app loses no more than that
// frame, and never half of a batch. Everything else is saved within five seconds.
class AccountViewModel : public Object {
 public:
  AccountViewModel();

  void InitializeAccount();
  void InitializeInventory();
  // The welcome gems, once in a player's life.
  void TryClaimFirstSessionReward();

  // With the end of this frame, or at once: when the app may be gone a moment later.
  void SaveData(bool isSync);

  // --- Balance and ownership

  int64_t GetProductValue(ProductType productType) const;
  int64_t SoftCurrencyBalance() const { return GetProductValue(ProductType::Gem); }
  bool HasRemoveAds() const { return GetProductValue(ProductType::RemoveAds) > 0; }
  bool HasSpecialWheel() const { return GetProductValue(ProductType::SpecialWheel) > 0; }
  // The smallest balance with which the game can be played; 0 when any will do.
  int64_t MinBalanceForPlay = 0;
  bool HasEnoughBalanceForPlay() const {
    return MinBalanceForPlay == 0 || SoftCurrencyBalance() >= MinBalanceForPlay;
  }
  PrefsInventoryService& inventory() { return *_inventory; }

  // --- Player data

  std::string ID() const { return Read(PlayerDataKeys::ID, std::string()); }
  std::string DisplayName() const { return Read(PlayerDataKeys::DisplayName, std::string()); }
  bool IsFirstSession() const { return _isFirstSession; }
  // Of the sign-in before this run's first one; 100-nanosecond ticks since the year 1, 0 until then.
  int64_t LastLoginDateTime() const { return _lastLoginTicks; }
  // Whole days since that sign-in; 0 for a newcomer.
  int DaysSinceLastLogin() const;

  bool Sound() const { return Read(PlayerDataKeys::SoundSetting, true); }
  bool Vibration() const { return Read(PlayerDataKeys::VibrationSetting, true); }
  int Level() const { return Read(PlayerDataKeys::Level, 1); }
  int Experience() const { return Read(PlayerDataKeys::Experience, 0); }
  int PendingLevelUpCount() const { return Read(PlayerDataKeys::PendingLevelUpCount, 0); }
  int64_t TotalPlayCount() const {
    return std::max<int64_t>(0, Read(PlayerDataKeys::TotalPlayCount, int64_t{0}));
  }
  float BestScore() const { return Read(PlayerDataKeys::BestScore, 0.0f); }
  int LastStreak() const { return Read(PlayerDataKeys::LastStreak, -1); }
  int LastLuckyChestIndex() const { return Read(PlayerDataKeys::LastLuckyChestIndex, -1); }
  int LastUnlockedMineIndex() const { return Read(PlayerDataKeys::LastUnlockedMineIndex, 0); }
  int SelectedCharacterIndex() const { return Read(PlayerDataKeys::SelectedCharacterIndex, -1); }
  bool IsCharacterSelected() const { return SelectedCharacterIndex() != -1; }
  bool BoardSelectionTutorialShown() const {
    return Read(PlayerDataKeys::BoardSelectionTutorialShown, false);
  }
  // Empty until the player was asked for the first time.
  std::string LastRatedAppVersion() const { return Read(PlayerDataKeys::LastRatedAppVersion, std::string()); }

  std::vector<int> UnlockedRiskFactorByBoard() const {
    return Read(PlayerDataKeys::LastUnlockedRiskIndexByBoard, std::vector<int>{0});
  }
  std::vector<int> UnlockedBoardIndexByRisk() const {
    return Read(PlayerDataKeys::LastUnlockedBoardIndexByRisk, std::vector<int>{0});
  }
  int UnlockedBoardIndex() const { return Read(PlayerDataKeys::LastUnlockedBoardIndex, 0); }
  int UnlockedRiskIndex() const { return Read(PlayerDataKeys::LastUnlockedRiskIndex, 0); }
  int UnlockedBetIndex() const { return Read(PlayerDataKeys::LastUnlockedBetIndex, 0); }
  int IndividualBetOptionUnlockMask() const { return Read(PlayerDataKeys::IndividualBetOptionUnlocks, 0); }

  std::string LeaderboardVersionID() const {
    return Read(PlayerDataKeys::LeaderboardVersionID, std::string());
  }
  int64_t LeaderboardScore() const { return Read(PlayerDataKeys::LeaderboardScore, int64_t{0}); }
  bool IsNameSet() const { return Read(PlayerDataKeys::IsNameSet, false); }
  std::string CountryCode() const;
  bool IsPlayGamesLinked() const { return Read(PlayerDataKeys::IsPlayGamesLinked, false); }

  gems::BonusUsage BonusUsage() const { return Read(PlayerDataKeys::BonusUsage, gems::BonusUsage()); }
  gems::RewardedPlayUsage RewardedPlayUsage() const {
    return Read(PlayerDataKeys::RewardedPlayRemainingUsage, gems::RewardedPlayUsage());
  }
  gems::EndlessChainUsage EndlessChainUsage() const;
  gems::DailyRewardUsage DailyRewardUsage() const {
    return Read(PlayerDataKeys::DailyRewardUsage, gems::DailyRewardUsage());
  }
  gems::TutorialProgression TutorialProgression() const {
    return Read(PlayerDataKeys::TutorialProgression, gems::TutorialProgression());
  }

  // --- Times, in milliseconds since 1970

  int64_t NextFortuneWheelRunTime() const { return Time(PlayerDataKeys::NextFortuneWheelRunTime); }
  int64_t NextBoardFeaturesResetTime() const { return Time(PlayerDataKeys::NextBoardFeatureResetTime); }
  int64_t LastFreeBallsUsageTime() const { return Time(PlayerDataKeys::LastFreeBallsUsageTime); }
  int64_t LastShieldUsageTime() const { return Time(PlayerDataKeys::LastShieldUsageTime); }
  int64_t LastJackpotUsageTime() const { return Time(PlayerDataKeys::LastJackpotUsageTime); }
  int64_t LastMultiplyGateUsageTime() const { return Time(PlayerDataKeys::LastMultiplyGateUsageTime); }
  int64_t LastHyperDriveUsageTime() const { return Time(PlayerDataKeys::LastHyperDriveUsageTime); }
  int64_t LastDailyRewardClaimedAt() const { return DailyRewardUsage().LastClaimedAt; }

  // 0 when the moment is over.
  static int64_t GetRemainingTimeFrom(int64_t source);
  int64_t FortuneWheelRemainingTimeMs() const;
  int64_t BoardFeaturesRemainingTimeMs() const { return GetRemainingTimeFrom(NextBoardFeaturesResetTime()); }

 private:
  template <typename T>
  T Read(const char* key, T defaultValue) const {
    return _account ? _account->TryGetProperty(key, std::move(defaultValue)) : defaultValue;
  }
  int64_t Time(const char* key) const { return Read(key, int64_t{0}); }

  void OnGemsGranted(const GemPurchasedEvent& grant);
  void OnGemsSpent(const GemSpentEvent& spent);
  void OnPlayerDataRequested(const PlayerDataUpdateRequestEvent& request);
  void OnInventoryUpdated(const InventoryUpdateEvent& update);
  void OnBalanceChanged(const BalanceChangedEvent& change);
  void OnLeaderboardReset(const LeaderboardResetEvent& reset);
  void OnLoginCompleted(const LoginCompletedEvent& login);
  void OnPlay(const struct PlayEvent& play);
  void OnSpecialWheelSpun(const SpecialWheelSpanEvent& spin);

  void AnnounceChange(int64_t amount, EconomyPlace place);
  void SaveWithThisFrame();
  Task<> SaveWhenFrameEnds();
  Task<> SaveEveryFiveSeconds();

  Owned<PrefsAccountService> _account;
  Owned<PrefsInventoryService> _inventory;
  IntervalEventSender<int64_t> _balanceSender;
  bool _anyDataChanged = false;
  bool _savesWithThisFrame = false;
  bool _isFirstSession = false;
  int64_t _lastLoginTicks = 0;
};

}  // namespace gems

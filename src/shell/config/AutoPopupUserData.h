#pragma once

#include <cstdint>

#include "platform/data/EnumNames.h"

namespace gems {

// The popups that the lobby shows by itself.
enum class AutoLBReason : int {
  InterstitialAd,
  RateUs,
  RemoveAds,
  DownloadHalvic,
  FortuneWheel,
  RecommendedVersion,
  LevelUp,
  Leaderboard,
  MoreApps,
  LuckyChest,
  EndlessChain,
  AccountLinking,
  CharacterSelection,
  Tutorial,
  Shield,
  FreeBalls,
  MultiplyGate,
  Jackpot,
  HyperDrive,
  DailyReward,
  NotificationPermission,
};

// What a schedule counts.
enum class AutoLBReadyType : int { Time, PlayCount };

// When one of those popups may show. Only the moment of its last showing outlives the app; the rest always
// comes from the configuration.
struct AutoPopupUserData {
  AutoLBReason Reason = AutoLBReason::InterstitialAd;
  AutoLBReadyType Type = AutoLBReadyType::Time;
  int Interval = 0;       // between two showings, in ms or plays
  int InitialDelay = 0;   // ms from the start of every run, or plays before the first showing
  int64_t LastShown = 0;  // UTC ms or the play count of that time; 0 before the first showing

  bool IsReady(int64_t totalPlayCount) const;
  void Showed(int64_t playCount);
  // Moments mean nothing to a schedule that now counts plays, so they are only taken over from the same type.
  void OverrideData(const AutoPopupUserData& saved);

  void Visit(auto& f) {
    f("reason", Reason);
    f("type", Type);
    f("interval", Interval);
    f("initial_delay", InitialDelay);
    f("lastShownTime", LastShown);
  }

 private:
  bool IsTimeReady() const;
  bool IsPlayCountReady(int64_t totalPlayCount) const;
};

}  // namespace gems

#pragma once

#include "platform/data/EnumNames.h"

namespace gems {

// Every screen. The name of a value is also the name of the screen's template, "Prefabs/Menu/<name>".
enum class MenuType : int {
  None = -1,
  Main,
  Store,
  Settings,
  Loading,
  RemoveAds,
  Boot,
  FortuneWheel,
  Rating,
  InfoBox,
  RewardCollect,
  LevelUp,
  Leaderboard,
  MoreApps,
  Finish,
  VontraReclaim,
  VontraInsurance,
  VontraFreePlay,
  InsufficientBalance,
  LuckyChest,
  EndlessChain,
  Result,
  CharacterSelection,
  Shield,
  FreeBalls,
  MultiplyGate,
  Jackpot,
  HyperDrive,
  DailyReward,
  Freeze,
  GoldenGoal,
  RemoveCup,
  MultiSelect,
};

}  // namespace gems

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

template <>
struct EnumNames<MenuType> {
  static constexpr std::pair<MenuType, std::string_view> table[] = {
      {MenuType::None, "None"},
      {MenuType::Main, "Main"},
      {MenuType::Store, "Store"},
      {MenuType::Settings, "Settings"},
      {MenuType::Loading, "Loading"},
      {MenuType::RemoveAds, "RemoveAds"},
      {MenuType::Boot, "Boot"},
      {MenuType::FortuneWheel, "FortuneWheel"},
      {MenuType::Rating, "Rating"},
      {MenuType::InfoBox, "InfoBox"},
      {MenuType::RewardCollect, "RewardCollect"},
      {MenuType::LevelUp, "LevelUp"},
      {MenuType::Leaderboard, "Leaderboard"},
      {MenuType::MoreApps, "MoreApps"},
      {MenuType::Finish, "Finish"},
      {MenuType::VontraReclaim, "VontraReclaim"},
      {MenuType::VontraInsurance, "VontraInsurance"},
      {MenuType::VontraFreePlay, "VontraFreePlay"},
      {MenuType::InsufficientBalance, "InsufficientBalance"},
      {MenuType::LuckyChest, "LuckyChest"},
      {MenuType::EndlessChain, "EndlessChain"},
      {MenuType::Result, "Result"},
      {MenuType::CharacterSelection, "CharacterSelection"},
      {MenuType::Shield, "Shield"},
      {MenuType::FreeBalls, "FreeBalls"},
      {MenuType::MultiplyGate, "MultiplyGate"},
      {MenuType::Jackpot, "Jackpot"},
      {MenuType::HyperDrive, "HyperDrive"},
      {MenuType::DailyReward, "DailyReward"},
      {MenuType::Freeze, "Freeze"},
      {MenuType::GoldenGoal, "GoldenGoal"},
      {MenuType::RemoveCup, "RemoveCup"},
      {MenuType::MultiSelect, "MultiSelect"},
  };
};

}  // namespace gems

/*
 * Describes the three boosts of the board as types whose static members hold what differs: config,
 * usage time, menu, ad place, texts, tooltip, icon and picture. AddBoostOffer hands such a type to
 * the shared AddBoost template, along with a new node in the boost column. The choice is made at
 * compile time, so no offer object is needed.
 */
#pragma once

#include "foundation/events/PlinkoEvents.h"
#include "frame/features/Boosts.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

// What the boosts of the board differ in, as far as their offers go.
struct ShieldOffer {
  using Model = ShieldModel;
  using EarnedEvent = ShieldEarnedEvent;
  // A reference into the configs and not a copy, so it must not be kept longer than they live.
  static const Model& Config(const GameConfigs& configs) { return configs->ShieldModel; }
  // A pointer to a member, to be applied to an account. The key below it names the same time among
  // the player data, so the two must be changed together.
  static constexpr auto kLastUsageTime = &AccountViewModel::LastShieldUsageTime;
  static constexpr auto kLastUsageTimeKey = PlayerDataKeys::LastShieldUsageTime;
  static constexpr auto kMenu = MenuType::Shield;
  static constexpr auto kAdPlace = AdPlaces::shield;
  static constexpr auto kDescription = "SHIELD.DESCRIPTION";
  static constexpr auto kCooldownTooltip = "SHIELD.COOLDOWN_TOOLTIP";
  static constexpr auto kTooltipPlacement = Tooltip::Placement::TopLeft;
  static constexpr float kTooltipOffset = 0;
  static constexpr auto kIcon = "art/i-shield";
  // A function, because the pictures are built from different parts and can't be told apart by a
  // few constants.
  static void AddPicture(Node& picture);
};

// Has the same member names as ShieldOffer, since a template finds them by name; there is no base
// class to enforce it.
struct MultiplyGateOffer {
  using Model = MultiplyGateModel;
  using EarnedEvent = MultiplyGateEarnedEvent;
  static const Model& Config(const GameConfigs& configs) { return configs->MultiplyGateModel; }
  static constexpr auto kLastUsageTime = &AccountViewModel::LastMultiplyGateUsageTime;
  static constexpr auto kLastUsageTimeKey = PlayerDataKeys::LastMultiplyGateUsageTime;
  static constexpr auto kMenu = MenuType::MultiplyGate;
  static constexpr auto kAdPlace = AdPlaces::multiply_gates_rewarded;
  static constexpr auto kDescription = "MULTIPLY_GATE.DESCRIPTION";
  static constexpr auto kCooldownTooltip = "MULTIPLY_GATE.COOLDOWN_TOOLTIP";
  static constexpr auto kTooltipPlacement = Tooltip::Placement::BottomRight;
  static constexpr float kTooltipOffset = -100;
  static constexpr auto kIcon = "art/i-gate";
  static void AddPicture(Node& picture);
};

struct JackpotOffer {
  using Model = JackpotModel;
  using EarnedEvent = JackpotEarnedEvent;
  static const Model& Config(const GameConfigs& configs) { return configs->JackpotModel; }
  static constexpr auto kLastUsageTime = &AccountViewModel::LastJackpotUsageTime;
  static constexpr auto kLastUsageTimeKey = PlayerDataKeys::LastJackpotUsageTime;
  static constexpr auto kMenu = MenuType::Jackpot;
  static constexpr auto kAdPlace = AdPlaces::jackpot_rewarded;
  // This key starts with PLINKO while the tooltip's doesn't, so the text keys can't be derived
  // from one prefix and are spelled out.
  static constexpr auto kDescription = "PLINKO.JACKPOT.DESCRIPTION";
  static constexpr auto kCooldownTooltip = "JACKPOT.COOLDOWN_TOOLTIP";
  static constexpr auto kTooltipPlacement = Tooltip::Placement::BottomRight;
  static constexpr float kTooltipOffset = 0;
  static constexpr auto kIcon = "art/i-jackpot";
  static void AddPicture(Node& picture);
};

// The column on the right, below the last wins.
Node& BoostColumn(PlinkoMainMenu& menu);

// The new node is named after the offer's menu type. A type that lacks a member the template uses
// fails to compile where it is instantiated.
template <typename Offer>
void AddBoostOffer(PlinkoMainMenu& menu) {
  AddBoost<Offer>(BoostColumn(menu).AddChild(std::string(NameOf(Offer::kMenu))));
}

}  // namespace gems

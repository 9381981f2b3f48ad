#pragma once

#include "foundation/events/AdPlaces.h"
#include "foundation/events/SkillGameEvents.h"
#include "frame/features/Boosts.h"

namespace gems {

// What the streak bar offers on the way: for a video, a few seconds of sure goals or of dearer ones.
struct FreezeOffer {
  using EarnedEvent = FreezeStateChangedEvent;
  static EarnedEvent Earned(const GameConfigs&) { return {.IsActive = true}; }
  static constexpr auto kMenu = MenuType::Freeze;
  static constexpr auto kAdPlace = AdPlaces::freeze_rewarded;
  static constexpr auto kDescription = "BRENNEL.FREEZE_DESCRIPTION";
  static void AddPicture(Node& picture);
};

struct GoldenGoalOffer {
  using EarnedEvent = GoldenGoalStateChangedEvent;
  static EarnedEvent Earned(const GameConfigs&) { return {.IsActive = true}; }
  static constexpr auto kMenu = MenuType::GoldenGoal;
  static constexpr auto kAdPlace = AdPlaces::golden_goal_rewarded;
  static constexpr auto kDescription = "BRENNEL.GOLDEN_GOAL_DESCRIPTION";
  static void AddPicture(Node& picture);
};

}  // namespace gems

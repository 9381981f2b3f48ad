/*
 * Carries the events of the scratch card, twister and shooting games, from a request or start to
 * the result, along with streak, freeze and golden goal changes. The freeze and golden goal events
 * use one type for both directions, told apart by IsActive.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "foundation/events/Observer.h"
#include "foundation/events/Products.h"

namespace gems {

class ShootPoint;
class TarvoScratchCard;
class TwistItem;
struct SegmentedScratchCardModel;

struct ScratchStartEvent {
  static constexpr std::string_view EventName = EventNames::ScratchStart;
};

struct ScratchRequestEvent {
  static constexpr std::string_view EventName = EventNames::ScratchRequested;
};

struct ScratchSegmentChangeEvent {
  static constexpr std::string_view EventName = EventNames::ScratchSegmentChanged;
  // Refers to a model without owning it; AnyEvent would store this reference and not a copy of the
  // model, so the model must outlive it.
  const SegmentedScratchCardModel& Segment;
};

struct ScratchCardCompletedEvent {
  static constexpr std::string_view EventName = EventNames::ScratchCardCompleted;
  Ref<TarvoScratchCard> Card;
  ProductItem Reward;
  ProductItem AdReward;
  bool IsWin = false;
  bool ProgressedAny = false;
};

struct TwistMachineCompletedEvent {
  static constexpr std::string_view EventName = EventNames::TwisterCompleted;
  Ref<TwistItem> Result;
};

struct HyperDriveEarnedEvent {
  static constexpr std::string_view EventName = EventNames::HyperDriveEarned;
  int PlayCount = 0;
};

struct BrennelRequestEvent {
  static constexpr std::string_view EventName = EventNames::BrennelRequest;
  // The prefix gems:: is needed because the member hides the class of the same name.
  Ref<gems::ShootPoint> ShootPoint;
};

struct BrennelCompleteEvent {
  static constexpr std::string_view EventName = EventNames::BrennelComplete;
  Ref<gems::ShootPoint> ShootPoint;
  bool IsWin = false;
};

struct BrennelGoalEvent {
  static constexpr std::string_view EventName = EventNames::BrennelGoal;
  int64_t TotalReward = 0;
};

struct StreakUpdateEvent {
  static constexpr std::string_view EventName = EventNames::StreakUpdate;
  bool IsSuccess = false;
};

struct FreezeStateChangedEvent {
  static constexpr std::string_view EventName = EventNames::FreezeStateChanged;
  bool IsActive = false;
  // Held by value, so a subscriber that keeps a copy of the event keeps the list too.
  std::vector<int> ExceptionShootPointIds;
};

struct GoldenGoalStateChangedEvent {
  static constexpr std::string_view EventName = EventNames::GoldenGoalStateChanged;
  bool IsActive = false;
};

}  // namespace gems

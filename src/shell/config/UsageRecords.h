/*
 * Small records of feature use that the profile reads whole, each from one key. A feature copies
 * the record it has read, alters the copy and sends that back as the new value. Equality compares
 * all members, and Visit fixes the names under which they are stored, so renaming one there loses
 * what players already have.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "shell/config/TutorialsConfig.h"

namespace gems {

// What features have already given the player, kept in the profile. A feature never changes a stored record:
// it sends a new one. Indices are -1 before the first use.

struct BonusUsage {
  // Both indices here start at 0, unlike those of the other records.
  int SpawnModelIndex = 0;
  int BarModelIndex = 0;
  int SpawnedCount = 0;
  int CollectedCount = 0;

  bool operator==(const BonusUsage&) const = default;
  void Visit(auto& f) {
    f("spawn_model_index", SpawnModelIndex);
    f("bar_model_index", BarModelIndex);
    f("spawned_count", SpawnedCount);
    f("collected_count", CollectedCount);
  }
};

struct RewardedPlayUsage {
  int LatestSegmentIndex = -1;
  int RemainingUsageCount = 0;
  int64_t LastUsageTimestamp = 0;

  bool operator==(const RewardedPlayUsage&) const = default;
  void Visit(auto& f) {
    f("latest_segment_index", LatestSegmentIndex);
    f("remaining_usage_count", RemainingUsageCount);
    f("last_usage_timestamp", LastUsageTimestamp);
  }
};

struct EndlessChainUsage {
  int LastClaimedStepIndex = -1;
  int64_t FirstClaimedAt = 0;
  // Checked against the clock when the profile reads it: too far ahead, and the whole record reads
  // as unused.
  int64_t ActivatedAt = 0;

  bool operator==(const EndlessChainUsage&) const = default;
  void Visit(auto& f) {
    f("last_claimed_step_index", LastClaimedStepIndex);
    f("first_claimed_at", FirstClaimedAt);
    f("activated_at", ActivatedAt);
  }
};

struct DailyRewardUsage {
  int LastClaimedDayIndex = -1;
  int64_t LastClaimedAt = 0;

  bool operator==(const DailyRewardUsage&) const = default;
  void Visit(auto& f) {
    f("last_claimed_day_index", LastClaimedDayIndex);
    f("last_claimed_at", LastClaimedAt);
  }
};

struct TutorialProgression {
  std::vector<TutorialType> CompletedTutorials;

  bool operator==(const TutorialProgression&) const = default;
  // The stored name is in camel case, unlike its neighbours.
  void Visit(auto& f) { f("completedTutorials", CompletedTutorials); }
};

}  // namespace gems

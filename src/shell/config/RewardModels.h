#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/events/Products.h"
#include "shell/config/BalanceSegments.h"
#include "shell/config/FeatureModels.h"
#include "shell/config/GameRecords.h"

namespace gems {

// Rewards that grow with the player's balance: the calendar, the chain and the chest.

struct DailyRewardDayModel {
  std::vector<ProductItem> Rewards;

  void Visit(auto& f) { f("rewards", Rewards); }
};

struct DailyRewardSegmentModel : SegmentByBalance {
  std::vector<DailyRewardDayModel> Days;

  void Visit(auto& f) {
    SegmentByBalance::Visit(f);
    f("days", Days);
  }
};

struct DailyRewardModel : RewardedClaimEnabledModel, TimedFeatureModel {
  static constexpr int64_t TwentyFourHoursMs = 86'400'000;

  std::vector<DailyRewardSegmentModel> Segments;

  DailyRewardModel() {
    Enabled = true;
    IntervalMs = TwentyFourHoursMs;
  }

  // Without a matching segment the one before stays.
  CurrentSegment<DailyRewardSegmentModel> GetCurrentSegment(int64_t balance) const;
  // Days of the calendar that the player sees.
  int GetVariantDayCount(int64_t balance) const;

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    PlayCountFeatureModel::Visit(f);
    f("show_button_always", ShowButtonAlways);
    f("duration_ms", DurationMs);
    f("cooldown_ms", IntervalMs);
    f("segments", Segments);
  }

 private:
  mutable int _current = -1;
};

enum class ClaimType : int { Free, RewardedVideo, Purchase };

struct EndlessChainStepModel {
  gems::ClaimType ClaimType = gems::ClaimType::Free;
  std::string ProductId;  // of a step that is bought
  std::vector<ProductItem> Rewards;

  void Visit(auto& f) {
    f("claim_type", ClaimType);
    f("product_id", ProductId);
    f("rewards", Rewards);
  }
};

struct EndlessChainSegmentModel : SegmentByBalance {
  std::vector<EndlessChainStepModel> Steps;

  void Visit(auto& f) {
    SegmentByBalance::Visit(f);
    f("steps", Steps);
  }
};

struct EndlessChainModel {
  int64_t DurationMs = 0;  // open from its first use
  int64_t IntervalMs = 0;  // then closed, before it starts over
  int ShownItemCount = 0;
  std::vector<EndlessChainSegmentModel> Segments;

  bool IsActive() const { return !Segments.empty(); }
  CurrentSegment<EndlessChainSegmentModel> GetCurrentSegment(int64_t balance) const;

  void Visit(auto& f) {
    f("duration_ms", DurationMs);
    f("interval_ms", IntervalMs);
    f("shown_item_count", ShownItemCount);
    f("segments", Segments);
  }

 private:
  mutable int _current = -1;
};

struct LuckyChestSegment : SegmentByBalance {
  std::vector<ProductItem> Rewards;  // of one chest after the other

  void Visit(auto& f) {
    SegmentByBalance::Visit(f);
    f("rewards", Rewards);
  }
};

struct LuckyChestModel {
  std::vector<LuckyChestSegment> Segments;

  const LuckyChestSegment& GetCurrentSegment(int64_t balance) const {
    return GetSegmentForBalance(Segments, balance);
  }
  // The last reward comes again and again.
  int GetNextIndex(int64_t balance, int lastChestIndex) const;
  const ProductItem& GetReward(int64_t balance, int lastChestIndex) const;

  void Visit(auto& f) { f("segments", Segments); }
};

}  // namespace gems

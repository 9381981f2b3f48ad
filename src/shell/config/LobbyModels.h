#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "foundation/events/Products.h"
#include "platform/data/Amounts.h"
#include "shell/config/BalanceSegments.h"

namespace gems {

struct UserLevelModel {
  int Experience = 0;  // that completes the level
  std::optional<ProductItem> Reward;
  int AdMultiplier = 0;

  // For those who watch a video.
  std::optional<ProductItem> AdReward() const {
    if (!Reward) return std::nullopt;
    return ProductItem{Reward->ProductType, MultiplySaturated(Reward->Value, AdMultiplier)};
  }

  void Visit(auto& f) {
    f("experience", Experience);
    f("reward", Reward);
    f("ad_multiplier", AdMultiplier);
  }
};

// Plays without a stake, each for a video. They are used in the order of the fees and refill after a while.
struct RewardedPlayBalanceSegment : SegmentByBalance {
  std::vector<int64_t> EntranceFees;  // the bet that the player gets
  int64_t IntervalMs = 0;             // from the last one to the refill

  int UsageCount() const { return static_cast<int>(EntranceFees.size()); }

  void Visit(auto& f) {
    SegmentByBalance::Visit(f);
    f("entrance_fees", EntranceFees);
    f("interval_ms", IntervalMs);
  }
};

struct RewardedPlayModel {
  std::vector<RewardedPlayBalanceSegment> Segments;

  void Visit(auto& f) { f("segments", Segments); }
};

struct RatingDataModel {
  int RequiredLevelForRating = 0;
  bool UseNativeDialog = false;
  int MinRating = 0;  // stars from which the player is sent on to the store

  void Visit(auto& f) {
    f("required_level_for_rating", RequiredLevelForRating);
    f("use_native_dialog", UseNativeDialog);
    f("ys", MinRating);
  }
};

// Where a player is sent who can't pay the bet.
enum class InsufficientBalanceRedirect : int { Store, InsufficientRewardVideo };

struct InsufficientBalanceConfigModel {
  InsufficientBalanceRedirect Redirect = InsufficientBalanceRedirect::Store;
  int64_t RewardedVideoReward = 0;

  std::vector<ProductItem> RewardAsProduct() const { return {{ProductType::Gem, RewardedVideoReward}}; }

  void Visit(auto& f) {
    f("redirect", Redirect);
    f("rewarded_video_reward", RewardedVideoReward);
  }
};

struct AppPreviewModel {
  std::string Bundle;  // address in the content catalogue
  std::string Link;

  void Visit(auto& f) {
    f("bundle", Bundle);
    f("link", Link);
  }
};

struct MoreAppsModel {
  std::vector<AppPreviewModel> AppPreviews;

  void Visit(auto& f) { f("items", AppPreviews); }
};

// Devices with little memory get lighter adverts.
struct AdsLowDeviceModel {
  int MaxRamMB = 0;

  bool IsDeviceLowEnd(int systemMemoryMB) const { return systemMemoryMB <= MaxRamMB; }

  void Visit(auto& f) { f("max_ram_mb", MaxRamMB); }
};

}  // namespace gems

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "foundation/events/Products.h"
#include "platform/base/Color.h"
#include "platform/data/Amounts.h"
#include "platform/data/JsonForms.h"

namespace gems {

struct FortuneWheelItemModel {
  ProductItem Reward;
  int Chance = 0;                    // its weight; below 0 counts as 0
  std::optional<gems::Color> Color;  // of the slice, instead of what the wheel would paint it
  int RewardedVideoMultiplier = 0;
  int Index = 0;  // around the wheel

  ProductItem RewardedVideoReward() const {
    return {Reward.ProductType, MultiplySaturated(Reward.Value, RewardedVideoMultiplier)};
  }

  void Visit(auto& f) {
    f("reward", Reward);
    f("chance", Chance);
    f("color", Color);
    f("rewardedVideoMultiplier", RewardedVideoMultiplier);
  }
};

struct WheelModel {
  int64_t IntervalMs = 0;  // from one free spin to the next
  std::vector<FortuneWheelItemModel> Items;
  std::string MostValuedSliceColorHex;

  // The slice on which a spin ends.
  const FortuneWheelItemModel& Run() const;
  // None when the text is no colour.
  std::optional<Color> MostValuedSliceColor() const { return Color::Parse(MostValuedSliceColorHex); }

  void Visit(auto& f) {
    f("interval_ms", IntervalMs);
    f("items", Items);
    f("most_valued_color", MostValuedSliceColorHex);
  }
  // Numbers the slices.
  void Validate();
};

}  // namespace gems

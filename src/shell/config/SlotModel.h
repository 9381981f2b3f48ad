#pragma once

#include <optional>
#include <vector>

namespace gems {

struct ShakeModel {
  bool IsActive = false;
  float Duration = 0;  // seconds
  float Strength = 0;  // a running shake only gives way to a stronger one

  void Visit(auto& f) {
    f("is_active", IsActive);
    f("duration", Duration);
    f("strength", Strength);
  }
};

// Enough hits charge a slot; a video then makes it pay more for a while.
struct ChargeableSlot {
  int ChargeCount = 0;
  float FewerTime = 0;  // how long it pays more, in seconds
  float BonusMultiplier = 0;

  void Visit(auto& f) {
    f("charge_count", ChargeCount);
    f("fewer_time", FewerTime);
    f("bonus_multiplier", BonusMultiplier);
  }
};

// A slot at the foot of a drop board, as it is at one risk level.
struct SlotModel {
  std::optional<ChargeableSlot> Bonus;
  float Multiplier = 0;
  int EffectType = 0;  // of a win: a floating popup's effect
  std::optional<ShakeModel> Shake;

  void Visit(auto& f) {
    f("bonus", Bonus);
    f("multiplier", Multiplier);
    f("effect_type", EffectType);
    f("shake", Shake);
  }
};

// One place in the row of slots.
struct ChanceItem {
  std::vector<SlotModel> SlotModels;  // by risk level

  // A place that does not tell the risks apart lists one slot for all.
  SlotModel GetSlotByRisk(int riskIndex) const {
    if (SlotModels.empty()) return {};
    const bool listed = riskIndex >= 0 && riskIndex < std::ssize(SlotModels);
    return SlotModels[listed ? riskIndex : 0];
  }

  void Visit(auto& f) { f("slot_by_risk", SlotModels); }
};

}  // namespace gems

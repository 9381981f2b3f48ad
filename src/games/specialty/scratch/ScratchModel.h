#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// One outcome of a card. Multiplier 0: it loses.
struct ScratchCardItemModel : BaseChanceItem {
  float RewardedMultiplier = 0;  // what it pays when the player watches a video for it

  bool IsWinning() const { return Multiplier > 0; }

  void Visit(auto& f) {
    BaseChanceItem::Visit(f);
    f("rewarded_multiplier", RewardedMultiplier);
  }
};

struct ScratchCardModel {
  static constexpr int kMostCells = 50;

  int ItemCount = 0;         // cells
  int WinningItemCount = 0;  // so many equal ones win
  std::vector<ScratchCardItemModel> Items;
  std::vector<std::string> SkinContentKeys;

  std::vector<float> Probabilities() const;

  void Visit(auto& f) {
    f("item_count", ItemCount);
    f("winning_item_count", WinningItemCount);
    f("items", Items);
    f("skin_addressable_keys", SkinContentKeys);
  }
  void Validate() const;
};

struct ScratchRiskModel {
  std::vector<ScratchCardModel> Cards;

  void Visit(auto& f) { f("cards", Cards); }
  void Validate() const;
};

struct SegmentedScratchCardModel : PlayCountSegmentedModel {
  std::vector<ScratchRiskModel> Risks;

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("risks", Risks);
  }
  void Validate() const;
};

struct ScratchModel : RewardedClaimEnabledModel {
  BetList BetAmounts;
  PlayCountSegments<SegmentedScratchCardModel> Segments;

  // Of all cards, each once.
  std::vector<std::string> GetCardSkinContentKeys() const;

  void Visit(auto& f) {
    RewardedClaimEnabledModel::Visit(f);
    f("bet_amounts", BetAmounts);
    f("segmented_cards", Segments);
  }
};

}  // namespace gems

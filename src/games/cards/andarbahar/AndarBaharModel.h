#pragma once

#include <cstdint>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// How many cards it may take until a side wins.
struct RangeBet : BaseChanceItem {
  int Min = 0, Max = 0;  // both belong to it

  void Visit(auto& f) {
    BaseChanceItem::Visit(f);
    f("min", Min);
    f("max", Max);
  }
  void Validate() const;
};

struct AndarBaharSegmentModel : PlayCountSegmentedModel {
  int DealTime = 0;            // milliseconds before each card
  float WinChanceOnSides = 0;  // of the side on which the player has bet
  std::vector<float> MultipliersOfSides;
  std::vector<RangeBet> RangeBets;
  int FreeRangeBetCount = 3;  // the others open with a video

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("deal_time", DealTime);
    f("win_chance_on_sides", WinChanceOnSides);
    f("multipliers_of_sides", MultipliersOfSides);
    f("range_bets", RangeBets);
    f("free_range_bet_count", FreeRangeBetCount);
  }
  void Validate() const;
};

struct AndarBaharModel : PlayCountSegmentedModelContainer<AndarBaharSegmentModel> {
  BetList Bets;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<AndarBaharSegmentModel>::Visit(f);
    f("bets", Bets);
  }
};

}  // namespace gems

/*
 * Holds the settings of Sic Bo: its bets with their multipliers, the chances of the outcomes and
 * the times of a roll. Each Visit hands the fields with their keys to a visitor, the base's first
 * where there is one, and the Validate methods check the values.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "shell/config/GameRecords.h"

namespace gems {

// An option's index + 1 is its type, so this order is also that of the fields on the table and of
// the name table behind Type().
enum class SicBoBetType : int {
  One = 1,
  Two,
  Three,
  Four,
  Five,
  Six,
  AllDifferent,
  AnyDouble,
  AnyTriple,
  Small,
  Big,
  Odd,
  Even,
};
// Has to match the last value, Even; Type() accepts numbers up to it.
inline constexpr int kSicBoBetTypes = 13;

using SicBoDice = std::array<int, 3>;

struct SicBoBetOption {
  std::string TypeName;
  float Multiplier = 0;

  void Visit(auto& f) {
    f("type", TypeName);
    f("multiplier", Multiplier);
  }
  // Reads the name just for the exception that an unknown one throws.
  void Validate() const { Type(); }

  // Such as "any_triple"; also the name as it stands above, or its number.
  SicBoBetType Type() const;
};

struct DiceChanceItem {
  std::vector<int> DiceNumbers;
  float WinProbability = 0;

  void Visit(auto& f) {
    f("diceNumbers", DiceNumbers);
    f("winProbability", WinProbability);
  }
  void Validate() const;

  // Takes three faces without checking the size, so Validate must have passed first.
  SicBoDice Dice() const { return {DiceNumbers[0], DiceNumbers[1], DiceNumbers[2]}; }
};

struct SicBoSegmentModel : PlayCountSegmentedModel {
  int RollTime = 1500, GapBetweenDices = 700;  // milliseconds; each die stops so much before the last one
  std::vector<SicBoBetOption> Multipliers;
  std::vector<gems::DiceChanceItem> DiceChanceItems;  // none: fair dice
  // Counted from One and at most 6 after Validate.
  int FreeBetCount = 0;

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("roll_time", RollTime);
    f("gap_between_dices", GapBetweenDices);
    f("multipliers", Multipliers);
    f("diceChanceItems", DiceChanceItems);
    f("free_bet_count", FreeBetCount);
  }
  void Validate();

  float GetMultiplier(SicBoBetType type) const;
};

struct SicBoModel : PlayCountSegmentedModelContainer<SicBoSegmentModel> {
  BetList Bets;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<SicBoSegmentModel>::Visit(f);
    f("bets", Bets);
  }
};

}  // namespace gems

#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace gems {

// When an option of a betting table wins. What the number of a result means is up to the game.
struct EqualOptionDetail {
  int Index = 0;
  std::string Name;

  bool HasWon(int result) const { return result == Index; }
};
struct RangeOptionDetail {
  RangeOptionDetail(int min, int max)
      : RangeOptionDetail(min, max, std::to_string(min) + " - " + std::to_string(max)) {}
  RangeOptionDetail(int min, int max, std::string name) : Min(min), Max(max), Name(std::move(name)) {}

  int Min, Max;  // both win
  std::string Name;

  bool HasWon(int result) const { return Min <= result && result <= Max; }
};
struct ParityOptionDetail {
  bool IsEven = false;
  std::string Name;

  bool HasWon(int result) const { return (result % 2 == 0) == IsEven; }
};

using BetOptionDetail = std::variant<EqualOptionDetail, RangeOptionDetail, ParityOptionDetail>;

// One option of a betting table, with the chips that the player has placed on it.
class BetsWithOption {
 public:
  BetsWithOption(float multiplier, BetOptionDetail detail)
      : _multiplier(multiplier), _detail(std::move(detail)) {}

  float Multiplier() const { return _multiplier; }
  const std::string& Name() const;
  bool HasWon(int result) const;
  // 0 unless it has won.
  int64_t GetReward(int result) const;

  void PlaceBet(int64_t chip) { _bets.push_back(chip); }
  // What it was worth; 0 when there is none.
  int64_t RemoveLastBet();
  void Clear() { _bets.clear(); }

  // The chips in the order in which they were placed.
  const std::vector<int64_t>& Bets() const { return _bets; }
  int64_t TotalBet() const;

 private:
  float _multiplier;
  BetOptionDetail _detail;
  std::vector<int64_t> _bets;
};

}  // namespace gems

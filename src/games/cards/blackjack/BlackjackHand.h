#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace gems {

// Of several hands of one player, the highest decides how the round is shown to him.
enum class BlackjackHandResult : int { Lose, Win, Push, Blackjack };

// What cards count together. Pictures count 10.
struct BlackjackScore {
  static constexpr int kBlackjack = 21;

  int hard = 0;  // every Ace is 1
  int best = 0;  // one Ace is 11 as long as that does not bust

  bool IsSoft() const { return best != hard; }
  static BlackjackScore Of(std::span<const int> cards);
};

class BlackjackHand {
 public:
  explicit BlackjackHand(int64_t stake = 0, bool isSplitHand = false)
      : _stake(stake), _isSplitHand(isSplitHand) {}

  const std::vector<int>& cards() const { return _cards; }
  int64_t stake() const { return _stake; }
  BlackjackScore Score() const { return BlackjackScore::Of(_cards); }
  int BestValue() const { return Score().best; }

  bool IsBust() const { return BestValue() > BlackjackScore::kBlackjack; }
  // The hand that a split creates has none.
  bool IsBlackjack() const { return !_isSplitHand && IsPair() && BestValue() == BlackjackScore::kBlackjack; }
  // Nothing is left to decide.
  bool IsResolved() const { return _isStood || BestValue() >= BlackjackScore::kBlackjack; }
  bool CanHit() const { return !IsResolved(); }
  bool CanDoubleDown() const { return IsPair() && !_isStood && !_isDoubled; }
  bool CanSplit() const;

  void AddCard(int card) { _cards.push_back(card); }
  void RemoveCard(int card);
  void SetStood(bool isStood) { _isStood = isStood; }
  // The stake with it.
  void SetDoubled(bool isDoubled);
  // The second card goes to a new hand with the same stake.
  BlackjackHand Split();

 private:
  bool IsPair() const { return _cards.size() == 2; }

  std::vector<int> _cards;  // as they were dealt
  int64_t _stake;
  bool _isStood = false, _isDoubled = false, _isSplitHand;
};

BlackjackHandResult ResultAgainst(const BlackjackHand& dealer, const BlackjackHand& hand);
// Whether any of the hands still depends on what the dealer draws.
bool IsDealerAwaited(std::span<const BlackjackHand> hands);

}  // namespace gems

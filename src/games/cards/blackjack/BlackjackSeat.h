#pragma once

#include <optional>
#include <span>
#include <vector>

#include "games/cards/blackjack/BlackjackCardSelector.h"
#include "games/cards/blackjack/BlackjackPile.h"
#include "games/cards/deck/Dealer.h"
#include "ui/widgets/RectStater.h"

namespace gems {

// A player or the dealer: his hands, each on a pile of its own.
class BlackjackSeat : public Component {
 public:
  std::vector<Ref<BlackjackPile>> piles;  // beside each other
  Ref<CanvasGroup> turnLight;             // under the cards
  bool isDealer = false;
  std::vector<Ref<RectStater>> neighbours;  // they step back for a second hand

  const std::vector<BlackjackHand>& hands() const { return _hands; }
  BlackjackHand& Hand(int index) { return _hands.at(index); }
  BlackjackPile& Pile(int index) const { return *piles.at(index); }

  void BeginRound(int64_t stake, const BlackjackPlayerProfile& profile);
  void Clear();
  int SelectCard(int hand, const Deck& shoe) {
    return _selector->SelectCard(shoe.cards(), Hand(hand), isDealer);
  }

  // There has to be a pile for the new hand, which becomes the last one.
  bool CanSplit(int hand) { return _hands.size() < piles.size() && Hand(hand).CanSplit(); }
  Task<> Split(int hand, CancellationToken token);
  // The new hand has only the card left that it began with.
  Task<> UndoSplit(int hand, CancellationToken token);

  void ShowStakes();
  void ShowTurn(int hand);
  void ShowEndOfTurn();
  Task<> ShowBust(int hand, CancellationToken token) {
    return Pile(hand).SetMood(BlackjackMood::Bust, std::move(token));
  }
  void ShowResult(int hand, BlackjackHandResult result);

  void OnCreate() override;

 private:
  void ArrangePiles();
  void ArrangeNeighbours();

  std::vector<BlackjackHand> _hands;
  std::optional<BlackjackCardSelector> _selector;
};

class BlackjackTable : public Component {
 public:
  Ref<Dealer> dealer;
  Ref<BlackjackSeat> dealerSeat;
  std::vector<Ref<BlackjackSeat>> playerSeats;  // the first is the player's own
  Ref<CanvasGroup> print;                       // seen while no cards lie
  // Cards or stakes have changed, in this very moment; it is seen later.
  Delegate<> onHandsChanged;

  BlackjackSeat& OwnSeat() const { return *playerSeats.front(); }
  BlackjackHand& DealersHand() const { return dealerSeat->Hand(0); }
  std::optional<int> DealersOpenCard() const;
  std::span<const Ref<BlackjackSeat>> ActivePlayers() const { return {playerSeats.data(), _activeCount}; }
  // The dealer comes last.
  std::vector<Ref<BlackjackSeat>> ActiveSeats() const;

  static constexpr Seconds kFade = 0.25s;
  void FadeCards();
  void Clear();
  // A seat for each profile but the first one, as far as there are any; at least the player's own.
  void BeginRound(int64_t stake, const std::vector<BlackjackPlayerProfile>& profiles);

 private:
  size_t _activeCount = 1;
};

}  // namespace gems

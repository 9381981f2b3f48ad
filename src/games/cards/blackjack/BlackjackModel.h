/*
 * Holds the settings of blackjack as nested records: a segment has risks, a risk has boards, a
 * board has rounds, and a round has the profiles by which cards are chosen. Visit hands the fields
 * with their keys to a visitor, and Validate throws std::runtime_error for a record that cannot be
 * played. PayoutOf turns the result of a hand into the amount paid.
 */
#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "games/cards/blackjack/BlackjackHand.h"
#include "platform/data/Amounts.h"
#include "shell/config/GameRecords.h"

namespace gems {

// How the cards of one seat are chosen.
struct BlackjackPlayerProfile {
  std::vector<float> ModeProbabilities;  // by BlackjackCardMode; they add up to 1
  std::vector<int> PredefinedCards;

  void Visit(auto& f) {
    f("mode_probabilities", ModeProbabilities);
    f("predefined_cards", PredefinedCards);
  }
  // Predefined cards may be missing, the modes may not.
  void Validate() const {
    if (ModeProbabilities.empty()) throw std::runtime_error("a profile without modes");
  }
};

struct BlackjackRoundModel {
  float Probability = 0;  // all of a board add up to 1
  // Of the dealer, then of each player; the last one serves the rest.
  std::vector<BlackjackPlayerProfile> Profiles;

  void Visit(auto& f) {
    f("probability", Probability);
    f("profiles", Profiles);
  }
  // The last profile serves all further players, so there must be at least one. With two, the
  // second serves every player.
  void Validate() const {
    if (Profiles.empty()) throw std::runtime_error("a round without profiles");
  }
};

struct BlackjackBoardModel {
  std::vector<BlackjackRoundModel> RoundModels;

  void Visit(auto& f) { f("round_models", RoundModels); }
  void Validate() const {
    if (RoundModels.empty()) throw std::runtime_error("a board without rounds");
  }
};

// What a hand pays, its stake included.
struct BlackjackRiskModel {
  std::vector<BlackjackBoardModel> Boards;
  float WinPayout = 2, BlackjackPayout = 2.5f, PushPayout = 1;

  void Visit(auto& f) {
    f("boards", Boards);
    f("win_payout", WinPayout);
    f("blackjack_payout", BlackjackPayout);
    f("push_payout", PushPayout);
  }
  // The menu offers one choice per board, so an empty list would leave nothing to pick.
  void Validate() const {
    if (Boards.empty()) throw std::runtime_error("a risk without boards");
  }

  // With the default factors a stake of 100 pays 200 for a win, 250 for a blackjack and 100 for a
  // push. The stake is that of the hand at its end, so a doubled 100 wins 400.
  int64_t PayoutOf(int64_t stake, BlackjackHandResult result) const {
    switch (result) {
      case BlackjackHandResult::Lose: return 0;
      case BlackjackHandResult::Win: return TimesTruncated(stake, WinPayout);
      case BlackjackHandResult::Push: return TimesTruncated(stake, PushPayout);
      case BlackjackHandResult::Blackjack: return TimesTruncated(stake, BlackjackPayout);
    }
    // Reached only by a value outside the enum, which pays nothing.
    return 0;
  }
};

struct BlackjackSegmentModel : PlayCountSegmentedModel {
  std::vector<BlackjackRiskModel> Risks;
  BetList Bets;

  void Visit(auto& f) {
    // This Visit hides the one of the base, whose fields would be left out without the call.
    PlayCountSegmentedModel::Visit(f);
    f("risks", Risks);
    f("bets", Bets);
  }
  void Validate() const {
    if (Risks.empty()) throw std::runtime_error("a segment without risks");
  }
};

struct BlackjackModel : PlayCountSegmentedModelContainer<BlackjackSegmentModel> {
  int DeckCount = 8;  // in the shoe

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer<BlackjackSegmentModel>::Visit(f);
    f("deck_count", DeckCount);
  }
  void Validate() const {
    // 100 decks still pass.
    if (DeckCount > 100) throw std::runtime_error("a shoe with too many decks");
  }
};

}  // namespace gems

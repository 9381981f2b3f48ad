/*
 * Checks the rules of blackjack without a screen: which records are accepted, how hands compare,
 * what bots and dealer decide, and which cards a profile selects. The second half plays many
 * rounds in a plain loop, with a strategy passed in as a function, and measures which share of the
 * first stake comes back. Its loop keeps the books itself: further stakes are subtracted when they
 * are placed, and the worth of the finished hands is added at the end of a round.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "games/cards/blackjack/BlackjackCardSelector.h"
#include "games/cards/blackjack/BlackjackDecisions.h"
#include "games/cards/deck/Cards.h"
#include "games/cards/deck/Deck.h"
#include "platform/app/Engine.h"
#include "platform/base/Random.h"
#include "platform/data/Records.h"

namespace gems {
namespace {

using enum BlackjackHandResult;

// The Ace is 1, the pictures are 11 to 13.
BlackjackHand HandOf(const std::vector<int>& ranks, int64_t stake = 100) {
  BlackjackHand hand(stake);
  for (const int rank : ranks) hand.AddCard(Cards::Of(rank, CardSuit::Clubs));
  return hand;
}

// Seeding before each test makes its draws repeatable, whichever tests ran before it.
struct BlackjackRulesTest : testing::Test {
  Engine engine{{}};
  void SetUp() override { Random::Default().Seed(5); }
};

TEST_F(BlackjackRulesTest, RecordsThatCantBePlayedAreRefused) {
  const std::string record = R"({"segments": [{"min_play_count": 0, "bets": [20], "risks": [{"boards":
      [{"round_models": [{"probability": 1, "profiles": [{"mode_probabilities": [1]}]}]}]}]}]})";
  const auto model = FromJson<BlackjackModel>(record);
  // The record names no deck count, so 8 is the default. A Blackjack returns two and a half times
  // the stake, and the fraction is dropped: 7 gives 17.5, paid as 17.
  EXPECT_EQ(model.DeckCount, 8);
  EXPECT_EQ(model.Segments.front().Risks.front().PayoutOf(7, Blackjack), 17);
  // Each row spoils one part of the good record. To empty a list, its content is moved under the
  // unused key "x", so that the text stays valid JSON and is refused for the empty list alone.
  for (const auto& [part, instead] : {std::pair{R"("min_play_count": 0)", R"("min_play_count": 1)"},
                                      {"[20]", "[]"},
                                      {R"([{"boards")", R"([], "x": [{"boards")"},
                                      {R"([{"round_models")", R"([], "x": [{"round_models")"},
                                      {R"([{"probability")", R"([], "x": [{"probability")"},
                                      {R"([{"mode_probabilities")", R"([], "x": [{"mode_probabilities")"},
                                      {"[1]", "[]"}}) {
    std::string changed = record;
    // If a part isn't found, replace throws outside of the EXPECT, so a row that no longer matches
    // the record fails the test instead of passing unnoticed.
    changed.replace(changed.find(part), std::string_view(part).size(), instead);
    EXPECT_ANY_THROW(FromJson<BlackjackModel>(changed)) << changed;
  }
}

TEST_F(BlackjackRulesTest, HandsAgainstTheDealer) {
  // Rows name the player's hand first, whereas ResultAgainst takes the dealer's first. Three
  // sevens lose to a two-card 21, a player over 21 loses even if the dealer is over as well, and
  // 1, 1, 9 counts 21 but is an ordinary win.
  const struct {
    std::vector<int> hand, dealer;
    BlackjackHandResult result;
  } rows[] = {
      {{1, 13}, {10, 10}, Blackjack},   {{1, 13}, {1, 12}, Push},    {{7, 7, 7}, {1, 10}, Lose},
      {{10, 6, 10}, {10, 6, 10}, Lose}, {{10, 2}, {10, 6, 10}, Win}, {{10, 9}, {10, 9}, Push},
      {{1, 1, 9}, {10, 10}, Win},       {{1, 6, 10}, {10, 8}, Lose},
  };
  for (const auto& row : rows) {
    EXPECT_EQ(ResultAgainst(HandOf(row.dealer), HandOf(row.hand)), row.result)
        << HandOf(row.hand).BestValue() << " against " << HandOf(row.dealer).BestValue();
  }
}

TEST_F(BlackjackRulesTest, OnlyTheFirstHandOfASplitCanBeABlackjack) {
  // A ten and a queen differ in rank but may be split, as both count 10. Each half then gets an
  // Ace and has 21, yet only the first is paid as a Blackjack.
  BlackjackHand first = HandOf({10, 12});
  ASSERT_TRUE(first.CanSplit());
  BlackjackHand second = first.Split();
  for (BlackjackHand* hand : {&first, &second}) hand->AddCard(Cards::Of(Cards::Ace, CardSuit::Spades));
  EXPECT_EQ(ResultAgainst(HandOf({10, 10}), first), Blackjack);
  EXPECT_EQ(ResultAgainst(HandOf({10, 10}), second), Win);
  EXPECT_EQ(second.stake(), 100);
}

TEST_F(BlackjackRulesTest, OthersAndTheDealerPlayByTheirRules) {
  constexpr int kNone = 0;
  const struct {
    std::vector<int> hand;
    int dealersRank;
    bool stands;
  } rows[] = {{{1, 6}, 6, false},  {{1, 7}, 10, true},      {{10, 2}, 4, true}, {{10, 2}, 7, false},
              {{10, 2}, 1, false}, {{10, 6}, kNone, false}, {{10, 7}, 1, true}, {{5, 6}, 5, false}};
  for (const auto& row : rows) {
    // Left empty, it stands for a dealer whose card isn't known.
    std::optional<int> card;
    if (row.dealersRank != kNone) card = Cards::Of(row.dealersRank, CardSuit::Hearts);
    EXPECT_EQ(BotDecision(HandOf(row.hand), card) == BlackjackAction::Stand, row.stands)
        << HandOf(row.hand).BestValue() << " against " << row.dealersRank;
  }
  EXPECT_EQ(DealerDecision(HandOf({1, 6})), BlackjackAction::Stand);
  EXPECT_EQ(DealerDecision(HandOf({10, 6})), BlackjackAction::Hit);
}

TEST_F(BlackjackRulesTest, CardsAreChosenAsTheProfileSays) {
  const std::vector<int> shoe = Deck(8).cards();
  // Collects the distinct ranks of 300 draws. The shoe is never reduced, so each draw chooses from
  // the full eight decks, and missing one of 13 equally likely ranks is practically impossible.
  const auto draws = [&](std::vector<float> modes, std::vector<int> hand, bool isDealer) {
    BlackjackCardSelector selector({.ModeProbabilities = std::move(modes)});
    std::vector<int> ranks;
    for (int i = 0; i < 300; ++i)
      ranks.push_back(Cards::RankOf(selector.SelectCard(shoe, HandOf(hand), isDealer)));
    std::ranges::sort(ranks);
    // unique only drops neighbours that are equal, hence the sort before it.
    ranks.erase(std::ranges::unique(ranks).begin(), ranks.end());
    return ranks;
  };
  using Ranks = std::vector<int>;
  // With 12 in hand, 5 to 9 lead to 17 to 21. With 20 in the next line, only the Ace as 1 stays
  // within 21.
  EXPECT_EQ(draws({0, 1}, {10, 2}, false), (Ranks{5, 6, 7, 8, 9}));
  EXPECT_EQ(draws({0, 1}, {10, 10}, false), (Ranks{1}));
  EXPECT_EQ(draws({0, 0, 1}, {6}, true), (Ranks{1}));
  EXPECT_EQ(draws({1}, {10, 2}, false).size(), 13u);

  // Predefined entries are cards, not ranks, and are given out in order; 99 is passed over, so the
  // second call already returns 8.
  BlackjackCardSelector scripted({.ModeProbabilities = {0, 0, 0, 1}, .PredefinedCards = {7, 99, 8}});
  EXPECT_EQ(scripted.SelectCard(shoe, HandOf({}), false), 7);
  EXPECT_EQ(scripted.SelectCard(shoe, HandOf({}), false), 8);
}

// --- What the game gives back

using Strategy = BlackjackAction (*)(const BlackjackHand& hand, int dealersCard, bool canSplit);

BlackjackAction AsBots(const BlackjackHand& hand, int dealersCard, bool) {
  return BotDecision(hand, dealersCard);
}
BlackjackAction AsDealer(const BlackjackHand& hand, int, bool) { return DealerDecision(hand); }

// As the usual tables say.
BlackjackAction AsWellAsPossible(const BlackjackHand& hand, int dealersCard, bool canSplit) {
  using enum BlackjackAction;
  const auto [hard, best] = hand.Score();
  const int dealer = BlackjackScore::Of({&dealersCard, 1}).best;  // an Ace is 11
  const auto against = [dealer](int from, int to) { return dealer >= from && dealer <= to; };
  if (canSplit && hand.CanSplit()) {
    // Score counts an Ace as 1 in the hard value, so half of it is the card of the pair: two Aces
    // give 1, two pictures 10. Pairs of fives and tens are not split and fall through to the rules
    // below.
    const int card = hard / 2;
    if (card == 1 || card == 8 || (card == 9 && against(2, 9) && dealer != 7) ||
        (card == 4 && against(5, 6)) || (card == 6 && against(2, 6)) ||
        ((card == 7 || card == 2 || card == 3) && against(2, 7))) {
      return Split;
    }
  }
  const bool isSoft = hard != best;
  // A soft 17 or 18 is doubled from a dealer's 3, 15 or 16 from a 4, lower ones from a 5, each up
  // to a 6. So Ace and 6 double against a 3, but Ace and 4 only hit.
  const bool isDoubled = isSoft ? (best <= 18 && against(best >= 17   ? 3
                                                         : best >= 15 ? 4
                                                                      : 5,
                                                         6))
                                : (hard == 11 && against(2, 10)) || (hard == 10 && against(2, 9)) ||
                                      (hard == 9 && against(3, 6));
  // When doubling is no longer allowed, the hand goes on to the plain choice between Stand and
  // Hit.
  if (isDoubled && hand.CanDoubleDown()) return DoubleDown;
  if (isSoft) return best >= 19 || (best == 18 && against(2, 8)) ? Stand : Hit;
  return hard >= 17 || (hard >= 13 && against(2, 6)) || (hard == 12 && against(4, 6)) ? Stand : Hit;
}

// Of the first stake.
double ShareThatComesBack(Strategy decide, int rounds) {
  constexpr int64_t kStake = 100;
  const BlackjackRiskModel risk;
  BlackjackCardSelector fair({.ModeProbabilities = {1}});
  Deck shoe(8);
  const auto deal = [&](BlackjackHand& hand) {
    hand.AddCard(shoe.DrawCard(fair.SelectCard(shoe.cards(), hand, false)));
  };
  double paid = 0;
  for (int round = 0; round < rounds; ++round) {
    shoe.Clear();
    std::vector hands{BlackjackHand(kStake)};
    BlackjackHand dealer;
    // Cards alternate as at a table. The dealer's first card is the open one that the strategy
    // gets to see below.
    for (BlackjackHand* hand : {&hands[0], &dealer, &hands[0], &dealer}) deal(*hand);
    // The size is read anew each time, so a hand added by a split is played too. If the dealer has
    // a Blackjack nobody decides, and no more than the first stake is at risk.
    for (size_t i = 0; i < hands.size() && !dealer.IsBlackjack(); ++i) {
      while (!hands[i].IsResolved()) {
        // A split is offered only while there is one hand, so it happens at most once a round. The
        // hand is reached by index, as push_back may move the hands and would leave a reference
        // dangling.
        const BlackjackAction action = decide(hands[i], dealer.cards()[0], hands.size() == 1);
        if (action == BlackjackAction::Split) {
          paid -= kStake;
          hands.push_back(hands[i].Split());
          // At this point there are exactly two hands of one card each, so both are filled up to
          // two.
          for (BlackjackHand& hand : hands) deal(hand);
          continue;
        }
        if (action == BlackjackAction::DoubleDown) {
          paid -= kStake;
          hands[i].SetDoubled(true);
        }
        // Doubling passes through both lines: it takes exactly one card and then stands. A Hit
        // leaves the loop running until the hand is resolved.
        if (action != BlackjackAction::Stand) deal(hands[i]);
        if (action != BlackjackAction::Hit) hands[i].SetStood(true);
      }
    }
    paid += static_cast<double>(WorthOfStanding(hands, dealer, shoe.cards(), risk));
  }
  // The first stake isn't subtracted, so a push counts 1. A doubled hand that wins gets 400, less
  // the 100 added, and counts 3.
  return paid / rounds / kStake;
}

TEST_F(BlackjackRulesTest, EveryWayToPlayPaysBackItsShare) {
  constexpr int kRounds = 100'000;
  EXPECT_NEAR(ShareThatComesBack(AsWellAsPossible, kRounds), 0.999, 0.017);
  EXPECT_NEAR(ShareThatComesBack(AsBots, kRounds), 0.976, 0.015);
  EXPECT_NEAR(ShareThatComesBack(AsDealer, kRounds), 0.943, 0.015);
}

}  // namespace
}  // namespace gems

/*
 * Checks the scratch card game from its arithmetic up to the played screen. The first tests fill
 * and draw cards, parse the model and track the rubbed grid directly, without a menu. The
 * ScratchTest cases open the game, act by touch, tap or event, run frames, and compare the gem
 * balance with what the card held. They read a card's reward before it has been played out,
 * because a fresh card then takes its place and the same accessors answer for that one.
 */
#include <algorithm>
#include <map>
#include <set>

#include "app/PlayedApp.h"
#include "foundation/saving/PrefsUtils.h"
#include "games/specialty/scratch/ScratchMenu.h"
#include "platform/data/Amounts.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

// --- What a card holds

std::map<float, int> Counted(const std::vector<float>& values) {
  // The floats are compared exactly, so two values share a count only if they are bit for bit the
  // same number, apart from the two zeros. A new key starts at 0.
  std::map<float, int> counts;
  for (const float value : values) ++counts[value];
  return counts;
}

// A filled card keeps its winning values, and any other value occurs at most matches - 1 times. In
// the second case 1 and 5 may come twice each, which with the three 2s makes 7 of 9 cells, so a
// value that is no candidate has to fill the last two.
TEST(ScratchFillTest, NothingElseIsThereOftenEnoughToWin) {
  const struct {
    const char* name;
    std::vector<float> winning, candidates;
    int cells, matches;
    std::map<float, int> filled;
  } kCases[] = {
      {"enough values", {2, 2}, {2, 3, 5}, 4, 2, {{2, 2}, {3, 1}, {5, 1}}},
      {"two values too few", {2, 2, 2}, {1, 2, 5}, 9, 3, {{1, 2}, {2, 3}, {5, 2}, {9.5f, 2}}},
      {"one value", {3, 3}, {3}, 4, 2, {{3, 2}, {6, 1}, {9, 1}}},
      {"equal values", {}, {4, 4}, 3, 2, {{4, 1}, {8, 1}, {12, 1}}},
      {"no value", {}, {}, 4, 3, {{1, 2}, {2, 2}}},
  };
  // The order of the filled cells is random, so the counts are compared and not the vectors.
  for (const auto& [name, winning, candidates, cells, matches, filled] : kCases) {
    std::vector<float> values = winning;
    FillRemainingRandom(values, candidates, cells, matches);
    EXPECT_EQ(Counted(values), filled) << name;
  }
}

// A hundred thousand cards of each kind, and what they may stray by.
TEST(ScratchOddsTest, CardsPayBackTheStakes) {
  Engine engine{{}};
  // The seed makes the sampled averages the same in every run, so the tolerances can't fail by
  // chance.
  Random::Default().Seed(1);
  const auto model = FromJson<ScratchModel>(engine.resources.Read("config/scratch/scratch_model_v2.json"));
  // Indexed by risk, then by kind. The second risk strays more and gets more than twice the room
  // of the first.
  constexpr double kStrays[2][3] = {{0.026, 0.026, 0.032}, {0.065, 0.065, 0.084}};
  ScratchDraws draws;
  for (int risk = 0; risk < 2; ++risk) {
    for (int kind = 0; kind < 3; ++kind) {
      const ScratchCardModel& card = model.Segments[0].Risks[risk].Cards[kind];
      constexpr int kCards = 100'000, kBet = 100;
      int64_t paid = 0, paidWithVideos = 0;
      for (int i = 0; i < kCards; ++i) {
        const ScratchDraw draw = draws.Generate(model.Segments[0], risk, kind);
        // Whole gems are paid, so the product of bet and multiplier is cut off for each card and
        // not once for the sum. With a bet of 100, multipliers of up to two decimals lose nothing
        // by it.
        paid += TimesTruncated(kBet, draw.item.Multiplier);
        paidWithVideos += TimesTruncated(kBet, draw.item.RewardedMultiplier);
        // The cells are looked at for one card in a hundred, which is still a thousand for each
        // kind and keeps the test fast. The payouts above count all of them.
        if (i % 100 > 0) continue;
        ASSERT_EQ(std::ssize(draw.multipliers), card.ItemCount);
        for (const auto& [multiplier, count] : Counted(draw.multipliers)) {
          // The value that the draw pays has to lie there exactly as often as a win needs. Any
          // other value must stay below that, or the card would show a win that isn't paid.
          if (multiplier == draw.item.Multiplier) {
            ASSERT_EQ(count, card.WinningItemCount);
          } else {
            ASSERT_LT(count, card.WinningItemCount);
          }
        }
      }
      EXPECT_NEAR(static_cast<double>(paid) / kCards / kBet, 0.94, kStrays[risk][kind]);
      // With videos the share is 1.2 times as high, 0.94 * 1.2 = 1.128, and so is what it may
      // stray by.
      EXPECT_NEAR(static_cast<double>(paidWithVideos) / kCards / kBet, 1.128, 1.2 * kStrays[risk][kind]);
    }
  }
}

TEST(ScratchModelTest, RecordsThatCannotBePlayedAreRefused) {
  // Builds a record with one segment and one risk. The bets and cards are pasted in as they are,
  // so an empty string gives an empty list.
  const auto record = [](const std::string& bets, int from, const std::string& cards) {
    return R"({"bet_amounts": [)" + bets + R"(], "segmented_cards": [{"min_play_count": )" +
           std::to_string(from) + R"(, "risks": [{"cards": [)" + cards + "]}]}]}";
  };
  constexpr auto kGood =
      R"({"item_count": 4, "winning_item_count": 2, "items": [{"multiplier": 2, "probability": 1}]})";
  // The complete record has to pass first. Otherwise the refusals below could come from the frame
  // around the cards and would prove nothing.
  EXPECT_NO_THROW(FromJson<ScratchModel>(record("20", 0, kGood)));
  EXPECT_ANY_THROW(FromJson<ScratchModel>(record("", 0, kGood))) << "no bets";
  EXPECT_ANY_THROW(FromJson<ScratchModel>(record("20", 5, kGood))) << "nothing for the first plays";
  // In turn: no card at all, no cells, too many cells, a win by a single cell, a win that needs
  // more cells than there are, nothing to draw, and a negative probability.
  for (const char* card : {
           "",
           R"({"item_count": 0, "winning_item_count": 2, "items": [{"probability": 1}]})",
           R"({"item_count": 51, "winning_item_count": 2, "items": [{"probability": 1}]})",
           R"({"item_count": 4, "winning_item_count": 1, "items": [{"probability": 1}]})",
           R"({"item_count": 4, "winning_item_count": 5, "items": [{"probability": 1}]})",
           R"({"item_count": 4, "winning_item_count": 2, "items": []})",
           R"({"item_count": 4, "winning_item_count": 2, "items": [{"probability": -0.1}]})",
       }) {
    EXPECT_ANY_THROW(FromJson<ScratchModel>(record("20", 0, card))) << card;
  }
}

// --- The foil

constexpr Rect kSurface = Rect::FromSize({}, {400, 300});

// The first case fits cells of half a brush: a quarter of 300 is 75, half of that 37.5, and 400 /
// 37.5 gives 10 whole columns, 300 / 37.5 gives 8 rows. A very wide surface ends at 256 columns
// and a very thin brush at 64 rows, so the grid can't grow without bound.
TEST(ScratchGridTest, IsAsFineAsTheBrush) {
  constexpr struct {
    Vec2 size, brush;
    int width, height;
  } kCases[] = {{{400, 300}, {0.25f, 0.25f}, 10, 8},
                {{90'000, 300}, {0.25f, 0.25f}, 256, 8},
                {{400, 300}, {0.25f, 0.001f}, 10, 64}};
  for (const auto& [size, brush, width, height] : kCases) {
    const auto grid = ScratchCardGrid::Generate(Rect::FromSize({}, size), brush, 2, {});
    EXPECT_EQ(grid.Width(), width);
    EXPECT_EQ(grid.Height(), height);
  }
}

// The tracker gets 2 rows of 3 items over a grid of 10 by 8 cells. Items are numbered by row from
// the upper left, while the grid's y grows upwards, so item 2 is at the upper right.
TEST(ScratchGridTest, ItemsComeToLightOnceThreeQuartersOfTheirPartAreRubbed) {
  auto grid = ScratchCardGrid::Generate(kSurface, {0.25f, 0.25f}, 2, {});
  ScratchItemTracker tracker;
  tracker.InitializeTracker(2, 3);
  // The last column is four cells wide, the others three; the upper row is the grid's upper half.
  int visited = 0;
  std::vector<int> revealed;
  // Rubs one cell at a time and stops at the first item that comes to light, so visited is the
  // exact threshold: 12 of the part's 4 * 4 = 16 cells.
  for (int y = 7; y >= 4 && revealed.empty(); --y) {
    for (int x = 6; x < 10 && revealed.empty(); ++x) {
      grid.SetVisited(x, y, true);
      ++visited;
      revealed = tracker.Update(grid);
    }
  }
  EXPECT_EQ(visited, 12);
  EXPECT_EQ(revealed, std::vector{2});
  // An item is reported once. The same grid yields nothing new on a second update.
  EXPECT_TRUE(tracker.Update(grid).empty());

  // 75 is the middle of the lower half, which reaches from 0 to 150.
  grid.VisitLine(kSurface, {0, 75}, {400, 75}, 75);
  EXPECT_EQ(tracker.Update(grid), (std::vector{3, 4, 5})) << "a stroke over the whole lower row";
}

// --- Played

struct ScratchTest : PlayedApp {
  ScratchMenu& Menu() { return *app->engine.scene.Find<ScratchMenu>(); }
  ScratchMachine& Machine() { return *Menu().machine; }
  TarvoScratchCard& Card() { return *Machine().card; }
  // What the present card will pay, 0 if it loses. Store it before the round ends, as Card() is
  // looked up anew on each call.
  int64_t Pays() { return Card().IsWinning() ? Card().Reward().Value : 0; }

  // A place on the foil; {0, 0} is its lower left corner, {1, 1} the upper right one.
  Vec2 OnFoil(Vec2 share) {
    // The place is worked out from the foil's present position and size, so it stays right after a
    // resize or while the card moves. Shares outside 0 to 1 lie beside the foil.
    const Node& foil = Card().scratchMask->node();
    return foil.ToCanvas() * (foil.LocalRect().min + share * foil.Size());
  }
  // Over all of it in six lines. Each finger has its own part of the width.
  void RubAll(int fingers, int framesPerLine) {
    // The lines run from top to bottom at the middle of six equal bands, the first at a height of
    // 0.92 and the last at 0.08. framesPerLine must be at least 1, as it is a divisor.
    constexpr int kLines = 6;
    TouchInput& touch = app->engine.touch;
    const auto at = [&](int finger, int line, float share) {
      // Every other line runs backwards, so a finger goes on from the side where it ended instead
      // of crossing the foil again.
      const float along = line % 2 == 0 ? share : 1 - share;
      // With two fingers the first moves between 0 and 0.5 of the width and the second between 0.5
      // and 1.
      return OnFoil({(static_cast<float>(finger) + along) / static_cast<float>(fingers),
                     1 - (static_cast<float>(line) + 0.5f) / kLines});
    };
    for (int finger = 0; finger < fingers; ++finger) touch.Down(finger, at(finger, 0, 0));
    for (int line = 0; line < kLines; ++line) {
      // Both ends of a line are touched. With one frame a line there is nothing in between, and
      // the foil has to be freed along the way from one end to the other.
      for (int frame = 0; frame <= framesPerLine; ++frame) {
        const float share = static_cast<float>(frame) / static_cast<float>(framesPerLine);
        for (int finger = 0; finger < fingers; ++finger) touch.Move(finger, at(finger, line, share));
        app->engine.Frame(1.0 / 60);
      }
    }
    for (int finger = 0; finger < fingers; ++finger) touch.Up(finger, at(finger, 0, 0));
  }
  // Starts above the foil, at 1.15 of its height, so that the card is dragged and not rubbed. The
  // sign of way is the direction, and a frame runs after each of the ten steps.
  void DragFrame(float way) {
    TouchInput& touch = app->engine.touch;
    const Vec2 from = OnFoil({0.5f, 1.15f});
    touch.Down(0, from);
    for (int step = 1; step <= 10; ++step) {
      touch.Move(0, from + Vec2{way * static_cast<float>(step) / 10, 0});
      app->engine.Frame(1.0 / 60);
    }
    touch.Up(0, from + Vec2{way, 0});
  }
  // For cards that win; a losing one brings up no such button. The waits around the tap let the
  // popup settle and the gems arrive.
  void CollectWin() {
    seat.Until("Collect", 5);
    seat.Wait(1);
    seat.Tap("Collect");
    seat.Wait(2);
  }
};

TEST_F(ScratchTest, TheCatRubsAndTheCardPaysWhatItHolds) {
  Open("scratch");
  int wins = 0, losses = 0;
  // Chance decides how many rounds it takes to see two wins and two losses. The expectations at
  // the end fail if thirty were not enough.
  for (int round = 0; round < 30 && (wins < 2 || losses < 2); ++round) {
    const int64_t before = Gems(), pays = Pays();
    seat.Tap("Play");
    // The stake is gone with the tap, before any frame has run in this test.
    EXPECT_EQ(Gems(), before - 20);
    seat.Wait(8);
    if (pays > 0) CollectWin();
    EXPECT_EQ(Gems(), before - 20 + pays);
    ++(pays > 0 ? wins : losses);
    // The next one lies untouched until it is paid for.
    seat.Wait(5);
    EXPECT_EQ(Card().scratchMask->GetRevealProgress(), 0);
    EXPECT_EQ(Card().goal->color.a, 1);
    EXPECT_EQ(Gems(), before - 20 + pays);
  }
  EXPECT_GE(wins, 2);
  EXPECT_GE(losses, 2);
}

// In lines so far apart that each frees a band of its own: slowly, quickly, with two fingers.
TEST_F(ScratchTest, ACardThatIsBareIsOver) {
  Open("scratch");
  for (const int fingers : {1, 2}) {
    // RubAll runs 6 * (frames + 1) frames, so these take 0.2, 0.5 and 6.1 seconds. The rubbing
    // itself buys the card; Play is never pressed.
    for (const int frames : {1, 4, 60}) {
      const int64_t before = Gems(), pays = Pays();
      EXPECT_FALSE(Card().IsOver()) << "nobody has rubbed it yet";
      RubAll(fingers, frames);
      seat.Wait(4);
      if (pays > 0) CollectWin();
      EXPECT_EQ(Gems(), before - 20 + pays) << fingers << " fingers, " << frames << " frames a line";
      EXPECT_TRUE(Machine().IsReadyToUse());
    }
  }
}

// Bets, cells, risks, Play, the card's foil and its frame in any order, several times a second.
TEST_F(ScratchTest, EveryStakeBuysTheCardThatLiesThere) {
  Open("scratch");
  // Enough for forty rounds at any bet, so that no round ends for want of gems.
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, 1'000'000}}});
  // A generator of its own with a fixed seed: the same actions come in each run, whatever the game
  // draws.
  Random fingers(5);
  for (int round = 0; round < 40; ++round) {
    const int64_t before = Gems();
    // Goes on until one of the actions has bought a card. Up to then nothing may be taken, however
    // many cards have been swapped or thrown away.
    while (!Machine().IsRunning) {
      ASSERT_EQ(Gems(), before);
      TouchInput& touch = app->engine.touch;
      switch (fingers.Whole(0, 7)) {
        case 0: Menu().ControlGroup().betController->pagingController->Next(); break;
        case 1: Menu().ControlGroup().betController->pagingController->Previous(); break;
        case 2: Raise(BoardIndexChangedEvent{.Index = fingers.Whole(0, 3)}); break;
        case 3: Raise(RiskFactorChangedEvent{.Index = fingers.Whole(0, 2)}); break;
        case 4: Menu().OnPlayButtonClick(); break;
        case 5:
          touch.Down(0, OnFoil({0.2f, 0.5f}));
          touch.Up(0, OnFoil({0.4f, 0.5f}));
          break;
        default:  // sometimes far enough to throw the card away
          DragFrame(fingers.Between(-700.0f, 700.0f));
          break;
      }
      seat.Wait(fingers.Between(0.0f, 0.3f));
    }
    // The reward is read now and not before the loop, because the card that was bought may be
    // another than the one that lay there then.
    const int64_t stake = before - Gems(), pays = Pays();
    EXPECT_EQ(stake, Menu().ControlGroup().CurrentBet());
    EXPECT_EQ(Card().AdReward().Value > 0, Card().IsWinning());
    seat.Wait(0.4);
    RubAll(1, 4);
    seat.Wait(4);
    if (pays > 0) CollectWin();
    ASSERT_EQ(Gems(), before - stake + pays) << "round " << round;
  }
}

// A Play that was pressed while the card for the old bet was leaving waits for the new one.
TEST_F(ScratchTest, TheCardIsForTheLastBet) {
  Open("scratch");
  PagingController& bets = *Menu().ControlGroup().betController->pagingController;
  bets.Next();
  seat.Wait(0.1);
  Menu().OnPlayButtonClick();
  // The old card is still on its way out, so nothing has been paid. Half a second later the new
  // one is there and costs 40, the second bet.
  EXPECT_EQ(Gems(), 1000);
  seat.Wait(0.5);
  const int64_t pays = Pays();
  EXPECT_EQ(Gems(), 1000 - 40);
  seat.Wait(8);
  if (pays > 0) CollectWin();
  EXPECT_EQ(Gems(), 1000 - 40 + pays);

  // The bets change faster than a card can leave. The card that lies there in the end must belong
  // to the last of them.
  for (int tap = 0; tap < 4; ++tap) {
    bets.Next();
    seat.Wait(0.05);
  }
  seat.Wait(1);
  ASSERT_EQ(Menu().ControlGroup().CurrentBet(), 1000);
  // The amounts at a bet of 1000, with a dot between the thousands: 1.500 is 1.5 times the bet. A
  // card made for a bet that was passed over would show smaller ones.
  const std::set<std::string> amounts{"1.500", "2.000", "3.000", "5.000", "20.000"};
  for (const ScratchItem* item : Card().node().GetAllInChildren<ScratchItem>()) {
    EXPECT_TRUE(amounts.contains(item->label->text())) << item->label->text();
  }
}

TEST_F(ScratchTest, AFreeCardPaysForItsOwnStake) {
  Open("scratch");
  int wins = 0;
  for (int round = 0; round < 12; ++round) {
    const int64_t before = Gems();
    // The card was drawn for a bet of 20, so its reward is turned back into a multiplier. A reward
    // of 30 means 1.5 and pays 450 for the free stake of 300.
    const float multiplier = Card().IsWinning() ? static_cast<float>(Card().Reward().Value) / 20 : 0;
    Raise(RewardedPlayEarnedEvent{.BetAmount = 300});
    EXPECT_TRUE(Machine().IsRunning);
    seat.Wait(8);
    if (multiplier > 0) CollectWin();
    // Nothing is taken for the card, and the gift's own stake counts instead of the bet in the
    // menu.
    EXPECT_EQ(Gems(), before + TimesTruncated(300, multiplier));
    wins += multiplier > 0;
  }
  EXPECT_GT(wins, 1);
}

TEST_F(ScratchTest, AVideoPaysWhatTheCardSays) {
  Open("scratch");
  seat.Wait(10);  // until the adverts are there
  // Cards that lose are thrown away unpaid until a winning one lies there. The balance at the end
  // shows that this cost nothing.
  while (!Card().IsWinning()) {
    Card().swipeCard->Discard(true);
    seat.Wait(1);
  }
  const int64_t withVideo = Card().AdReward().Value;
  EXPECT_GT(withVideo, Card().Reward().Value);
  seat.Tap("Play");
  seat.Until("Collect", 10);
  seat.Wait(1);
  seat.Tap(std::to_string(withVideo));
  seat.Wait(8);
  // The larger amount takes the place of the ordinary reward and isn't added to it.
  EXPECT_EQ(Gems(), 1000 - 20 + withVideo);
}

// One tap has bought the card, and others don't rub it. The arm leaves when they have understood.
TEST_F(ScratchTest, WhoOnlyTapsIsShownHowToRub) {
  Open("scratch");
  const auto tap = [this] {
    app->engine.touch.Down(0, OnFoil({0.5f, 0.5f}));
    app->engine.touch.Up(0, OnFoil({0.5f, 0.5f}));
  };
  tap();
  const auto isShown = [this] { return Machine().TutorialHandObject().active(); };
  // The hand comes between 9 and 11 seconds after a tap. A further tap hides it at once and starts
  // the time anew, which the second pass proves.
  for (const float height : {0.2f, 0.8f}) {
    seat.Wait(9);
    EXPECT_FALSE(isShown());
    seat.Wait(2);
    EXPECT_TRUE(isShown());
    app->engine.touch.Down(0, OnFoil({0.2f, height}));
    app->engine.touch.Up(0, OnFoil({0.2f, height}));
    EXPECT_FALSE(isShown());
  }
}

// It has to be dragged by 0.35 of the screen's 1080 units.
TEST_F(ScratchTest, ACardThatIsThrownAwayMakesRoomForAnother) {
  Open("scratch");
  // The stored draws for this segment, risk and board change when a card is taken from them, so a
  // new value means that another card was drawn.
  const auto draws = [] { return PrefsUtils::GetValue("scratch_s0_r0_b0", std::string()); };
  // 0.35 * 1080 = 378, so 370 is too short and 385 is enough, to either side.
  for (const float way : {370.0f, 385.0f, -385.0f}) {
    const std::string before = draws();
    DragFrame(way);
    seat.Wait(1);
    EXPECT_EQ(draws() != before, std::abs(way) > 378) << way;
    // Whether the old card sprang back or a new one came in, it ends in its place.
    EXPECT_EQ(Card().node().anchoredPosition(), Vec2{});
  }
  EXPECT_EQ(Gems(), 1000);
  seat.Tap("Play");
  EXPECT_EQ(Gems(), 980);
  DragFrame(385);
  EXPECT_FALSE(Card().swipeCard->IsLeaving()) << "it is bought";
}

TEST_F(ScratchTest, TheAmountsFillTheCardInEveryWindow) {
  Open("scratch");
  for (const int height : {2400, 1920}) {
    seat.Resize(1080, height);
    seat.Wait(0.1);
    const GridLayout& amounts = *Card().gridLayoutGroup;
    // Two rows and the gap between them make up the whole height, with nothing left over or cut
    // off.
    EXPECT_FLOAT_EQ(2 * amounts.cellSize.y + amounts.spacing.y, amounts.node().Height()) << height;
  }
}

TEST_F(ScratchTest, WithoutGemsTheFoilStays) {
  Open("scratch");
  // Leaves 10 of the 1000 gems, less than the lowest stake of 20.
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, 990}}});
  for (const bool byHand : {false, true}) {
    byHand ? RubAll(1, 4) : seat.Tap("Play");
    seat.Wait(2);
    EXPECT_EQ(Card().scratchMask->GetRevealProgress(), 0);
    EXPECT_EQ(Gems(), 10);
    EXPECT_TRUE(Machine().IsReadyToUse());
    // Goes back to the card before the other way of paying is tried.
    MenuManager::Service().ReturnToPreviousMenu();
    seat.Wait(1);
  }
}

TEST_F(ScratchTest, AKillGivesBackWhatTheBoughtCardHolds) {
  Open("scratch");
  int wins = 0;
  for (int kill = 0; kill < 12; ++kill) {
    const int64_t before = Gems(), pays = Pays();
    seat.Tap("Play");
    // Kills 0 to 2.5 seconds after the purchase, each moment twice, so that it hits different
    // stages of the rubbing.
    seat.Wait(0.5 * (kill % 6));
    Kill();
    Open("scratch");
    EXPECT_EQ(Gems(), before - 20 + pays);
    wins += pays > 0;
  }
  // With losing cards alone the balance would prove nothing about rewards.
  EXPECT_GT(wins, 1);
}

}  // namespace
}  // namespace gems

/*
 * Plays rounds of Plinko on small boards made for the purpose and checks the gems to the last one:
 * where chips land, what each pays, which bets are on offer and what happens when config or board
 * change in mid-round. Most boards arrive as a remote record through Remote, with weights of 1 and
 * 0 so that the outcome is certain. The last tests leave the game out and question SlotDraws and
 * the parsing of PlinkoModel directly.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "TestFolder.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "platform/data/Compression.h"
#include "plinko/PlayedPlinko.h"

namespace gems {
namespace {

// Every chip of it is drawn for the leftmost slot.
constexpr const char* kCertainBoard = R"({"boards": [
    {"chip_radius": 48, "peg_radius": 28, "spawn_count": 10,
     "win_percentages": [{"probabilities": [[1, 0, 0]]}],
     "chance_items_v2": [{"slot_by_risk": [{"multiplier": 2.5}]}, {"slot_by_risk": [{"multiplier": 1}]},
                         {"slot_by_risk": [{"multiplier": 1}]}]},
    {"chip_radius": 48, "peg_radius": 28, "spawn_count": 1,
     "chance_items_v2": [{"slot_by_risk": [{"multiplier": 1}]}, {"slot_by_risk": [{"multiplier": 1}]},
                         {"slot_by_risk": [{"multiplier": 1}]}, {"slot_by_risk": [{"multiplier": 1}]}]}],
    "bets_by_risk_segments": [{"bets_by_risk": [{"bets": [25]}]}], "shape": )";

// The text must be a complete record. The shared board above ends behind "shape":, so a test adds
// the value and the closing brace, such as 0}.
PlayedPlinko::RemoteValues Remote(const std::string& record) { return {{"plinko_model_v3", Json(record)}}; }

TEST(PlinkoChips, LandWhereTheyWereDrawnAndPayEachForItself) {
  for (const char* shape : {"0}", "1}"}) {
    PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, Remote(std::string(kCertainBoard) + shape));
    const int64_t before = game.Gems();
    OpenStakes::Get().Promise(5000, EconomyPlace::LevelUp);  // an open popup pays that, not the chips
    game.menu->Play(false);
    // The stake is gone before any frame has passed, and it is taken once for the play, not once
    // for each of the ten chips.
    EXPECT_EQ(game.Gems(), before - 25);
    EXPECT_TRUE(game.WaitForChips());
    // Each chip pays 25 x 2.5 = 62.5, cut to 62, so ten pay 620. Rounding only the sum would give
    // 625.
    EXPECT_EQ(game.Gems(), before - 25 + 10 * 62) << "shape " << shape;
  }
}

// The boards, their slots and the bets are still the old ones.
TEST(PlinkoChips, AreAsManyAsTheBoardInSightHasWhateverArrivesMeanwhile) {
  PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, Remote(std::string(kCertainBoard) + "0}"));
  const int64_t before = game.Gems();
  game.menu->Play(false);
  // Arrives while chips fall, and differs in chip count, multipliers and bet, so that any early
  // use of it would change the sum below.
  ServiceSwitches::Get().remoteValues["plinko_model_v3"] = R"({"boards": [
      {"chip_radius": 48, "peg_radius": 28, "spawn_count": 100, "bets": [10],
       "chance_items_v2": [{"slot_by_risk": [{"multiplier": 9}]}, {"slot_by_risk": [{"multiplier": 9}]},
                           {"slot_by_risk": [{"multiplier": 9}]}]}]})";
  RemoteConfigManager::InitializeAsync().Forget();
  GameConfigs::Instance().ReloadFromRemote().Forget();
  game.Wait(0.5);
  ASSERT_TRUE(game.machine().IsRunning);
  game.menu->Play(false);
  game.WaitForChips();
  // Both plays follow the old record: twice 620 won less 25 staked, which is 1190.
  EXPECT_EQ(game.Gems(), before + 2 * (10 * 62 - 25));
  game.Wait(1);
  // With the round over, the new record takes effect and its only bet is 10.
  EXPECT_EQ(game.menu->CurrentBet(), 10);
}

TEST(PlinkoChips, ArePaidWhenANewBoardTakesThemAway) {
  PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, Remote(std::string(kCertainBoard) + "0}"));
  const int64_t before = game.Gems();
  game.menu->Play(false);
  // Too short for the chips to land, so the change of board finds them in the air.
  game.Wait(0.3);
  game.ChooseBoard(1);
  // They are paid for the slots they were drawn for on the old board, as if they had landed. At
  // the new board's 1x they would bring 250 instead of 620.
  EXPECT_EQ(game.Gems(), before - 25 + 10 * 62);
  EXPECT_FALSE(game.menu->IsGameRunning());
}

TEST(PlinkoChips, FollowTheOddsOfTheirPlay) {
  PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, Remote(R"({"boards": [
      {"chip_radius": 48, "peg_radius": 28, "bets": [10], "win_percentages": [
        {"probabilities": [[1, 0, 0]]}, {"min_play_count": 1, "probabilities": [[0, 0, 1]]}],
       "chance_items_v2": [{"slot_by_risk": [{"multiplier": 2}]}, {"slot_by_risk": [{"multiplier": 1}]},
                           {"slot_by_risk": [{"multiplier": 5}]}]}]})"));
  // The first play uses the weights for count 0 and lands on 2x, which pays 20. The second has one
  // play behind it, reaches min_play_count 1 and lands on 5x, which pays 50.
  for (const int paid : {20, 50}) {
    const int64_t before = game.Gems();
    game.menu->Play(false);
    game.WaitForChips();
    EXPECT_EQ(game.Gems(), before - 10 + paid);
  }
}

// The chosen one stays if it can, else it is the next lower one.
TEST(PlinkoBets, FollowTheBalance) {
  PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, Remote(R"({"boards": [
      {"chip_radius": 48, "peg_radius": 28, "chance_items_v2": [{"slot_by_risk": [{"multiplier": 1}]},
       {"slot_by_risk": [{"multiplier": 1}]}, {"slot_by_risk": [{"multiplier": 1}]}]}],
      "bets_by_risk_segments": [{"min_balance": 0, "bets_by_risk": [{"bets": [10, 50]}]},
       {"min_balance": 1000, "bets_by_risk": [{"bets": [10, 50, 100], "default_index": 2}]},
       {"min_balance": 5000, "bets_by_risk": [{"bets": [10, 50, 100, 200], "default_index": 3}]}]})"));
  const auto betAfter = [&game](int64_t balance) {
    // Spending everything first makes the balance exactly the given one. All slots pay 1x, so the
    // round doesn't alter it.
    Raise(GemSpentEvent{.Items = {{ProductType::Gem, game.Gems()}}});
    Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, balance}}});
    game.menu->Play(false);
    Raise(MenuChangedEvent{.From = MenuType::Settings, .To = MenuType::Main});  // the round goes on
    game.WaitForChips();
    return game.menu->CurrentBet();
  };
  // 1000 is already in the second segment, whose default index 2 stands for 100.
  EXPECT_EQ(betAfter(1000), 100);
  // Below 1000 there are only 10 and 50, so 100 falls to 50.
  EXPECT_EQ(betAfter(900), 50);
  // The richest segment would start at 200, but 50 is on offer there too and therefore stays.
  EXPECT_EQ(betAfter(6000), 50);
  const auto highest = [&game] { return game.menu->ControlGroup().betController->bets().back(); };
  EXPECT_EQ(highest(), 200);

  betAfter(900);
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, 6000}}});
  // Coming back from the store is enough to refresh the bets: 900 and 6000 gems make 6900, above
  // the 5000 that 200 needs.
  Raise(MenuChangedEvent{.From = MenuType::Store, .To = MenuType::Main});
  EXPECT_EQ(highest(), 200) << "before a round is played";
}

TEST(PlinkoChips, PayWholeGemsInSinglePrecision) {
  // 0.7f is slightly less than 0.7, so in double precision ten times it would be cut to 6; in
  // single precision the product rounds to 7 first. 1.15f and 0.29f are similar. 37.5 is cut to
  // 37, but 3 x 0.2 = 0.6 must pay 3 and not 0.
  const struct {
    int64_t bet;
    float multiplier;
    int64_t paid;
  } rows[] = {{10, 0.7f, 7}, {20, 1.15f, 23}, {100, 0.29f, 29}, {25, 1.5f, 37}, {3, 0.2f, 3}};
  for (const auto& row : rows) EXPECT_EQ(ChipReward(row.bet, row.multiplier), row.paid) << row.multiplier;
}

// From 17 to 9 slots, while the row still holds the old ones.
TEST(PlinkoBoard, TakesARiskThatIsChosenWhileItIsBuilt) {
  PlayedPlinko game;
  game.ChooseBoard(2);
  game.menu->ControlGroup().selectionController->ConfigureSelectedIndices(0, 0);
  game.menu->UpdateBoard();
  // No frame has passed since the update began, so the new risk meets a row that is about to be
  // replaced. It must end up on the 9 new slots, where the first pays 18 at high risk.
  game.menu->ControlGroup().selectionController->ConfigureSelectedIndices(2, 0);
  game.menu->ChangeRiskIndex();
  game.WaitUntil([&] { return game.machine().IsReadyToUse(); });
  EXPECT_EQ(game.machine().slotController->SlotCount(), 9);
  EXPECT_EQ(game.SlotAt(0).Multiplier(), 18);
}

TEST(PlinkoBoard, TakesNoBetWithoutRecordedFalls) {
  const std::string folder = TestFolder("broken_falls");
  // Both unpack properly, so it is the content that fails: one has no falls in it, the other
  // breaks off in the middle.
  for (const char* content : {"{}", R"({"rowData": [)"}) {
    std::filesystem::create_directories(folder + "/Data");
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before the game reads it.
    std::ofstream(folder + "/Data/PathData") << BrotliCompress(content);
    // The broken folder is listed ahead of the shipped resources, so its recording is the one that
    // counts.
    PlayedPlinko game({.resources = {folder, "resources", BuiltResources()}, .utcNowMs = 1'700'000'000'000});
    const int64_t before = game.Gems();
    game.menu->OnPlayButtonClick();
    game.Wait(1);
    EXPECT_EQ(game.Gems(), before) << content;
  }
}

TEST(ChargedSlots, PayMoreForAWhileAfterAVideo) {
  PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, Remote(R"({"boards": [
      {"chip_radius": 48, "peg_radius": 28, "bets": [10], "win_percentages": [{"probabilities": [[1, 0, 0]]}],
       "chance_items_v2": [{"slot_by_risk": [{"multiplier": 0.9, "bonus":
                              {"charge_count": 10, "fewer_time": 20, "bonus_multiplier": 3}}]},
                           {"slot_by_risk": [{"multiplier": 1}]}, {"slot_by_risk": [{"multiplier": 1}]}]}]})"));
  // All ten balls go to slot 0, just the charge_count it needs.
  Raise(FreeBallsEarnedEvent{.BallCount = 10});
  game.WaitForChips();
  Slot& slot = game.SlotAt(0);
  ASSERT_EQ(slot.CurrentChargeState(), Slot::ChargeState::ChargeCompleted);
  // A full charge alone pays nothing extra; the video has to be watched first.
  EXPECT_EQ(slot.Multiplier(), 0.9f);

  slot.rewardedBtn->VideoCompleted({});
  // 0.9 x 3 = 2.7, for the 20 s of fewer_time: still there after 19 s, gone after 21.
  EXPECT_EQ(slot.Multiplier(), 2.7f);
  game.Wait(19);
  EXPECT_EQ(slot.Multiplier(), 2.7f);
  game.Wait(2);
  EXPECT_EQ(slot.Multiplier(), 0.9f);
  EXPECT_EQ(slot.CurrentCharge(), 0);
}

// --- The draws

TEST(SlotDraws, PayBackTheirShareOfTheStakes) {
  Engine engine{{}};
  // The draws are random, so the seed keeps the measured share the same in each run.
  Random::Default().Seed(3);
  const auto model = FromJson<PlinkoModel>(engine.resources.Read("config/plinko_model_v3.json"));
  const std::vector<SlotModel> slots = model.BoardModels[0].GetSlotsByRisk(0);
  SlotDraws draws;
  draws.Choose(model, 0, 0, 0);
  constexpr int kRounds = 2000, kBet = 10;
  int64_t paid = 0;
  for (int i = 0; i < kRounds; ++i) paid += ChipReward(kBet, slots[draws.Next()].Multiplier);
  // Of 20,000 gems staked, between 18,280 and 20,800 must come back.
  EXPECT_NEAR(static_cast<double>(paid) / (kRounds * kBet), 0.977, 0.063);
}

TEST(SlotDraws, ChangeTheirWeightsWithThePlayCount) {
  Engine engine{{}};
  const auto model = FromJson<PlinkoModel>(R"({"boards": [{"bets": [10], "win_percentages": [
      {"min_play_count": 0, "probabilities": [[1, 0, 0]]}, {"min_play_count": 100, "probabilities": [[0, 0, 1]]}],
      "chance_items_v2": [{"slot_by_risk": [{}]}, {"slot_by_risk": [{}]}, {"slot_by_risk": [{}]}]}]})");
  SlotDraws draws;
  // At 95 plays the weights hold for five more, up to the 100 where the next ones begin. Then the
  // draws are used up, and Choose must be called again with the new count before Next follows the
  // new weights.
  draws.Choose(model, 0, 0, 95);
  for (int play = 0; play < 5; ++play) {
    EXPECT_FALSE(draws.AreUsedUp());
    EXPECT_EQ(draws.Next(), 0);
  }
  EXPECT_TRUE(draws.AreUsedUp());
  draws.Choose(model, 0, 0, 100);
  EXPECT_EQ(draws.Next(), 2);
  EXPECT_FALSE(draws.AreUsedUp());
}

// --- The record

TEST(PlinkoModel, RefusesRecordsThatCouldNotBePlayed) {
  const std::string slot = R"({"slot_by_risk": [{"multiplier": 2}]})", three = slot + "," + slot + "," + slot;
  const std::string twoRisks = R"({"slot_by_risk": [{"multiplier": 2}, {"multiplier": 3}]})";
  // A record is refused by throwing while it is parsed. Some rows lie just beyond a limit: the
  // weights 0.5, 0.2 and 0.2 add up to 0.9, and slots paying 2 find a colour under the thresholds
  // 1 and 5 but not under 1 and 2. A later board may have more risks than the first, but not
  // fewer.
  const struct {
    const char* what;
    std::string slots, rest;
    bool isFine;
  } rows[] = {
      {"three slots", three, "", true},
      {"two slots", slot + "," + slot, "", false},
      {"a slot without risks", three + R"(, {"slot_by_risk": []})", "", false},
      {"a weight for each slot", three, R"(, "win_percentages": [{"probabilities": [[0.2, 0.3, 0.5]]}])",
       true},
      {"a missing weight", three, R"(, "win_percentages": [{"probabilities": [[0.5, 0.5]]}])", false},
      {"weights below 1", three, R"(, "win_percentages": [{"probabilities": [[0.5, 0.2, 0.2]]}])", false},
      {"a colour for all", three, R"(, "slot_color_thresholds": [[1, 5]])", true},
      {"a slot without colour", three, R"(, "slot_color_thresholds": [[1, 2]])", false},
      {"chips without end", three, R"(, "spawn_count": 1000000)", false},
      {"four bands of colour", three, R"(, "slot_color_thresholds": [[1, 2, 3, 4]])", false},
      {"a second board with more risks", three,
       R"(}, {"bets": [10], "chance_items_v2": [)" + twoRisks + "," + twoRisks + "," + slot + "]", true},
      {"a second board with fewer", twoRisks + "," + twoRisks + "," + twoRisks,
       R"(}, {"bets": [10], "chance_items_v2": [)" + three + "]", false},
  };
  for (const auto& row : rows) {
    // The rest goes behind the slots, inside the board's braces, so it begins with a comma. A row
    // with a second board closes the first one itself and leaves the last brace to this line.
    const std::string record =
        R"({"boards": [{"bets": [10], "chance_items_v2": [)" + row.slots + "]" + row.rest + "}]}";
    if (row.isFine) {
      EXPECT_NO_THROW(FromJson<PlinkoModel>(record)) << row.what;
    } else {
      EXPECT_ANY_THROW(FromJson<PlinkoModel>(record)) << row.what;
    }
  }
}

}  // namespace
}  // namespace gems

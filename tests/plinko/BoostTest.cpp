/*
 * Plays the Plinko boosts (shields, multiply gates, jackpot) through a whole game and checks what
 * the slots pay, whether another board may be chosen and what reaches the balance. A test raises
 * the event a finished offer would raise, lets frames pass in PlayedPlinko and then reads the live
 * slots through Pays. CanChooseBoard tells whether a boost still holds the board. For the gates,
 * Landings listens to the chips that arrive and keeps its own sum to hold against the player's
 * gems. The waits are tied to the boosts' durations, so changing one means changing the other.
 */
#include <gtest/gtest.h>

#include "foundation/events/PlinkoEvents.h"
#include "frame/popups/BaseRewardedFeatureMenu.h"
#include "games/drop/plinko/JackpotController.h"
#include "games/drop/plinko/MultiplyGateController.h"
#include "games/drop/plinko/PegGroupFinder.h"
#include "games/drop/plinko/ShieldController.h"
#include "plinko/PlayedPlinko.h"

namespace gems {
namespace {

// What every slot pays at this moment.
std::vector<float> Pays(PlayedPlinko& game) {
  // Read anew from the spawned slots at each call, so a result is a snapshot that later boosts
  // don't alter. Tests compare it exactly, without tolerance, so expected values must be the same
  // floats, such as 1.2f.
  std::vector<float> multipliers;
  for (const auto& slot : game.machine().slotController->SpawnedSlots())
    multipliers.push_back(slot->Multiplier());
  return multipliers;
}

// The selector's canvas group stops taking touches while a boost is bound to the board that
// stands.
bool CanChooseBoard(PlayedPlinko& game) {
  return game.menu->ControlGroup()
      .selectionController->BoardSelectorRoot()
      ->Get<CanvasGroup>()
      ->blocksTouches;
}

// Adds up what the chips that land are worth, at the given bet.
class Landings : public TarvoBehaviour {
 public:
  // Set by the test before a chip lands and left alone after that, so worth stays at the bet of
  // the play even if the player changes his. Where it stays 0, only count means anything.
  int64_t bet = 0;
  int count = 0;
  int64_t worth = 0;

  void OnEnable() override { Subscribe(&Landings::OnCollected); }

 private:
  void OnCollected(const SlotCollectedChipEvent& collected) {
    ++count;
    // Rounded chip by chip and then added, as the game pays them; rounding the sum could give
    // another total.
    worth += ChipReward(bet, collected.Slot->Multiplier());
  }
};

// --- Shields. The first board pays 4, 2, 1.2, 0.8, 0.4, 0.8, 1.2, 2, 4 at low risk and 18, 3.5, 0.5, 0.3, 0.2...
// at high risk.

const std::vector<float> kLowRisk{4, 2, 1.2f, 0.8f, 0.4f, 0.8f, 1.2f, 2, 4};
const std::vector<float> kShielded{4, 2, 1.2f, 1, 1, 1, 1.2f, 2, 4};

// Slots below 1 are lifted to 1 and the others keep their value: 0.8, 0.4, 0.8 become 1, 1, 1
// while 1.2 stays. After 4 s the shields are in place, after 34 s they are gone.
TEST(Shields, MakeLowSlotsPayTheThresholdForTheirTime) {
  PlayedPlinko game;
  Raise(ShieldEarnedEvent{});
  game.Wait(4);
  EXPECT_EQ(Pays(game), kShielded);
  EXPECT_FALSE(CanChooseBoard(game));
  game.Wait(30);
  EXPECT_EQ(Pays(game), kLowRisk);
  EXPECT_TRUE(CanChooseBoard(game));
}

TEST(Shields, LandOnTheSlotsThatAreLowWhenTheyArrive) {
  PlayedPlinko game;
  Raise(ShieldEarnedEvent{});
  game.Wait(1);
  // The first index is the risk, the second the board. The risk changes 1 s after the event, while
  // the shields are still under way, so they must pick their slots from the new row: five are
  // below 1 at high risk, only three at low.
  game.menu->ControlGroup().selectionController->ConfigureSelectedIndices(2, 0);
  game.menu->ChangeRiskIndex();
  game.Wait(3);
  EXPECT_EQ(Pays(game), (std::vector<float>{18, 3.5f, 1, 1, 1, 1, 1, 3.5f, 18}));
}

TEST(Shields, LeaveNothingBehindOnTheNextBoard) {
  PlayedPlinko game;
  Raise(ShieldEarnedEvent{});
  game.Wait(4);
  game.ChooseBoard(1);
  EXPECT_TRUE(CanChooseBoard(game));
  game.ChooseBoard(0);
  EXPECT_EQ(Pays(game), kLowRisk);
}

TEST(Shields, LoseNoTimeBehindAnotherScreen) {
  PlayedPlinko game;
  Raise(ShieldEarnedEvent{});
  game.Wait(4);
  game.menu->node().SetActive(false);
  // Far longer than a shield lasts. Only the time in front of the board may count, so 1 s after
  // the return the slots still pay 1, and 30 s later they don't.
  game.Wait(60);
  game.menu->node().SetActive(true);
  game.Wait(1);
  EXPECT_EQ(Pays(game), kShielded);
  game.Wait(30);
  EXPECT_EQ(Pays(game), kLowRisk);
  EXPECT_TRUE(CanChooseBoard(game));
}

// --- Gates

// Triples whatever passes one of these rows, of each board.
PlayedPlinko::RemoteValues GateOver(std::vector<std::vector<int>> rows, int durationMs = 1500) {
  const MultiplyGateModel model{{.DurationMs = durationMs}, std::move(rows), {0, 1}, 99};
  return {{"multiply_gate_model", ToJson(model)}};
}

// The gate closes while its chips still fall, and the player bets more meanwhile.
TEST(MultiplyGates, ChipsOutliveTheirGateAndPayAtTheBetOfTheirPlay) {
  PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, GateOver({{3}}));
  // Added before the play, so that no landing is missed.
  auto& landings = game.engine.scene.root().Add<Landings>();
  landings.bet = game.menu->CurrentBet();
  // The balance as it will be once the stake is taken; what the chips pay comes on top.
  const int64_t before = game.Gems() - landings.bet;

  Raise(MultiplyGateEarnedEvent{});
  game.menu->Play(false);
  game.Wait(1.2);
  EXPECT_EQ(game.menu->node().GetInChildren<MultiplyGate>()->multiplierText->text(), "3x");
  // The bet rises while the chips fall. Since landings.bet keeps the old one, the final balance
  // fits only if the game pays at the old bet too.
  game.menu->ControlGroup().betController->pagingController->Next();
  ASSERT_GT(game.menu->ControlGroup().CurrentBet(), landings.bet);
  EXPECT_FALSE(CanChooseBoard(game));
  game.Wait(8);
  // One chip was played and the gate made three of it.
  EXPECT_EQ(landings.count, 3);
  EXPECT_EQ(game.Gems(), before + landings.worth);
  EXPECT_TRUE(CanChooseBoard(game));
}

TEST(MultiplyGates, BoardStaysFreeWhenThereIsNoPlaceForAGate) {
  // Without rows the gate has nowhere to stand, and an event without effect must not leave the
  // selector locked.
  PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, GateOver({}));
  Raise(MultiplyGateEarnedEvent{});
  game.Wait(1);
  EXPECT_TRUE(CanChooseBoard(game));
}

// However wildly they fall, all of them are paid.
TEST(MultiplyGates, NoChipLeavesTheBoardAtItsSides) {
  for (const int board : {0, 1, 2}) {
    PlayedPlinko game({.utcNowMs = 1'700'000'000'000}, GateOver({{1}, {1}, {1}}, 5000));
    game.ChooseBoard(board);
    auto& landings = game.engine.scene.root().Add<Landings>();
    Raise(MultiplyGateEarnedEvent{});
    // Gives the gates time to stand before the balls come; they stay for 5 s.
    game.Wait(0.35);
    Raise(FreeBallsEarnedEvent{.BallCount = 60});
    game.Wait(12);
    // 60 balls, each tripled once, make 180. A chip lost at the side would leave the count short.
    EXPECT_EQ(landings.count, 180) << "board " << board;
  }
}

TEST(PegGroups, AreRunsWithoutACoveredPeg) {
  PlayedPlinko game;
  const std::vector<Ref<Peg>> row = game.machine().GetPegsInRow(7);
  ASSERT_EQ(row.size(), 10u);
  std::vector<int> starts;
  // Pegs 4 and 5 are covered. Of the runs of three among ten pegs, those starting at 2, 3, 4 or 5
  // would contain one of them, which leaves 0-2, 1-3, 6-8 and 7-9.
  for (const PegGroup& group : PegGroupFinder::FindGroupsInRow(7, row, 3, std::span(row).subspan(4, 2))) {
    starts.push_back(group.StartIndex);
  }
  EXPECT_EQ(starts, (std::vector<int>{0, 1, 6, 7}));
}

// --- The jackpot

TEST(Jackpot, LowestSlotPaysLikeTheHighestUntilItEndsOrTheBoardChanges) {
  PlayedPlinko game;
  // Slot 2 rises from 1.2 to 4. The slots paying 0.8 and 0.4 are lower but are passed over.
  const std::vector<float> raised{4,    2,    4, 0.8f, 0.4f,
                                  0.8f, 1.2f, 2, 4};  // those in the middle can be charged
  Raise(JackpotEarnedEvent{});
  game.Wait(1);
  EXPECT_EQ(Pays(game), raised);
  EXPECT_FALSE(CanChooseBoard(game));
  ASSERT_TRUE(game.WaitUntil([&] { return Pays(game) == kLowRisk; }, 8));
  // The label is checked apart from the multiplier, as the two could disagree after the jackpot
  // ends.
  EXPECT_EQ(game.SlotAt(2).text->text(), "1.2") << "it says what it no longer pays";
  EXPECT_TRUE(CanChooseBoard(game));

  Raise(JackpotEarnedEvent{});
  game.Wait(1);
  game.ChooseBoard(1);
  EXPECT_TRUE(CanChooseBoard(game));
  game.ChooseBoard(0);
  EXPECT_EQ(Pays(game), kLowRisk);
}

// The shield would go on paying its 1x, also one that is still flying.
TEST(Jackpot, StaysWithoutAShield) {
  // After 4 s the shields have landed, after 1 s they are still flying.
  for (const double sinceShields : {4.0, 1.0}) {
    PlayedPlinko game;
    game.menu->ControlGroup().selectionController->ConfigureSelectedIndices(2, 2);
    game.menu->UpdateBoard();
    game.WaitUntil([&] { return game.machine().IsReadyToUse(); });
    const std::vector<float> usual = Pays(game);
    Raise(ShieldEarnedEvent{});
    game.Wait(sinceShields);
    const std::vector<float> shielded = Pays(game);
    Raise(JackpotEarnedEvent{});
    game.Wait(4);
    const std::vector<float> raised = Pays(game);
    EXPECT_EQ(std::ranges::count(shielded, usual.front()), 2);
    // The highest value normally stands at both ends; the jackpot adds a third. A shield holding
    // the raised slot at 1 would leave two.
    EXPECT_EQ(std::ranges::count(raised, usual.front()), 3) << sinceShields;
    game.Wait(30);
    EXPECT_EQ(Pays(game), usual);
  }
}

// --- All of them

TEST(Boosts, NeedARestAfterEachVideo) {
  PlayedPlinko game;
  for (const auto& [offer, lastUse] : {std::pair{MenuType::Shield, &AccountViewModel::LastShieldUsageTime},
                                       {MenuType::MultiplyGate, &AccountViewModel::LastMultiplyGateUsageTime},
                                       {MenuType::Jackpot, &AccountViewModel::LastJackpotUsageTime}}) {
    MenuManager::Navigate(offer);
    game.Wait(1);
    static_cast<BaseRewardedFeatureMenu*>(MenuManager::Service().GetMenu(offer))
        ->rewardedVideoButton->VideoCompleted({});
    // Compared before another frame runs, so the stored time must equal the clock's exactly.
    EXPECT_EQ((*game.account.*lastUse)(), game.engine.clock.UtcNowMs()) << NameOf(offer);
    game.Wait(1);
  }
}

// Also when they are opened before it does, right after another board was chosen.
TEST(Boosts, ShowInTheirOffersTheBoardThatStands) {
  PlayedPlinko game;
  // The jackpot offer is opened without waiting for the new board, so it has to catch up with the
  // slots once they stand.
  game.menu->ControlGroup().selectionController->ConfigureSelectedIndices(0, 1);
  game.menu->UpdateBoard();
  MenuManager::Navigate(MenuType::Jackpot);
  game.Wait(3);
  const auto texts = MenuManager::Service().GetMenu(MenuType::Jackpot)->node().GetAllInChildren<Text>();
  EXPECT_GT(std::ranges::count(texts, game.SlotAt(0).text->text(), &Text::text), 0) << "the jackpot";
}

}  // namespace
}  // namespace gems

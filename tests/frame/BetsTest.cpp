/*
 * Checks what table bets pay and how three controls pick a bet: minus and plus buttons, chips and
 * a slider. The fixtures build a panel with one of these controls, fill it through
 * UpdateBets(list, first locked index, wanted index) and then tap or drag as a player would. The
 * panel gives the resulting bet, and an Ear collects the indices announced by events.
 */
#include "frame/PanelTest.h"

#include "frame/bets/BetsWithOption.h"
#include "platform/canvas/Canvas.h"

namespace gems {
namespace {

// --- Tables with many options

TEST(BetOptions, PayTheirChipsTimesTheMultiplierRoundedUp) {
  // The chips are added up before the multiplier applies: 3 times 2.5 is 7.5 and pays 8. Both ends
  // of a range belong to it, 0 counts as even, and a hit without chips pays nothing.
  const struct {
    BetOptionDetail detail;
    float multiplier;
    std::vector<int64_t> chips;
    int result;
    int64_t pays;
  } kCases[] = {
      {EqualOptionDetail{3, "Three"}, 1.95f, {50, 50}, 3, 195},
      {EqualOptionDetail{3, "Three"}, 1.95f, {50, 50}, 2, 0},
      {EqualOptionDetail{0, "Zero"}, 1.1f, {100}, 0, 110},  // as a double it would be 111
      {RangeOptionDetail{4, 10}, 2.5f, {3}, 4, 8},
      {RangeOptionDetail{4, 10}, 2.5f, {3}, 10, 8},
      {RangeOptionDetail{4, 10}, 2.5f, {3}, 11, 0},
      {ParityOptionDetail{true, "Even"}, 2, {7}, 0, 14},
      {ParityOptionDetail{false, "Odd"}, 2, {7}, 2, 0},
      {ParityOptionDetail{false, "Odd"}, 2, {}, 3, 0},
  };
  for (const auto& [detail, multiplier, chips, result, pays] : kCases) {
    // A new option for each case, as placed chips add up.
    BetsWithOption option(multiplier, detail);
    for (const int64_t chip : chips) option.PlaceBet(chip);
    EXPECT_EQ(option.GetReward(result), pays) << option.Name() << " at " << result;
  }
  EXPECT_EQ(BetsWithOption(1, RangeOptionDetail{4, 10}).Name(), "4 - 10");
}

TEST(BetOptions, TakeBackTheLastChipFirst) {
  BetsWithOption option(2, EqualOptionDetail{});
  option.PlaceBet(10);
  option.PlaceBet(50);
  EXPECT_EQ(option.RemoveLastBet(), 50);
  EXPECT_EQ(option.TotalBet(), 10);
  EXPECT_EQ(option.RemoveLastBet(), 10);
  // With no chip left the answer is 0, not an error.
  EXPECT_EQ(option.RemoveLastBet(), 0);
}

// --- Minus and plus

struct BetPicker : PanelTest {
  // Declared before the references below, which are taken from the finished panel. The cast holds
  // because BetRow sets up a BetController; another control in this lambda would need another
  // type.
  GameControlGroup& panel = Build([](GameControlGroup& panel) {
    BetRow(panel);
    PlayButton(panel);
  });
  BetController& bets = static_cast<BetController&>(*panel.betController);
  RewardedBetPopover& offer = *bets.rewardedBetPopover;
  Ear<BetIndexChangedEvent, int> picked{&BetIndexChangedEvent::Index};
  int plays = 0;

  BetPicker() {
    panel.playButton->onClick.Add(panel, [this] { ++plays; });
  }
};

TEST_F(BetPicker, BeginsWithABetThatExists) {
  const struct {
    std::vector<int64_t> bets;
    int asked, index;
    int64_t bet;
  } kCases[] = {{{10, 20, 50}, 1, 1, 20}, {{10, 20, 50}, 7, 2, 50}, {{10, 20, 50}, -1, 0, 10}, {{}, 2, 0, 0}};
  for (const auto& [list, asked, index, bet] : kCases) {
    // A wanted index outside the list moves to its nearest end: 7 becomes 2 and -1 becomes 0. An
    // empty list gives index 0 and a bet of 0. The 65535 lies beyond each list, so nothing is
    // locked.
    panel.UpdateBets(list, 65535, asked);
    EXPECT_EQ(panel.SelectedBetIndex(), index);
    EXPECT_EQ(panel.CurrentBet(), bet);
    EXPECT_EQ(bets.betText->text(), std::to_string(bet));
    EXPECT_EQ(picked.heard.back(), index);
  }
}

TEST_F(BetPicker, WithoutLockedBetsStepsUpToTheLast) {
  panel.UpdateBets({10, 20, 50}, 65535, 0);
  for (int i = 0; i < 4; ++i) Tap(*bets.nextBetButton);
  EXPECT_EQ(panel.CurrentBet(), 50);
  EXPECT_FALSE(offer.IsOnScreen());
  // The 0 comes from UpdateBets. The third and fourth tap change nothing and so announce nothing.
  EXPECT_EQ(picked.heard, (std::vector{0, 1, 2}));
}

TEST_F(BetPicker, ALockedBetCanOnlyBePlayedAfterItsVideo) {
  // Bets from index 2 on are locked, and 20 is chosen, so one step up reaches the first locked
  // bet, 50.
  panel.UpdateBets({10, 20, 50, 100, 200}, 2, 1);
  Tap(*bets.nextBetButton);
  EXPECT_TRUE(offer.IsOnScreen());
  EXPECT_NE(offer.text->text().find("50"), std::string::npos);
  EXPECT_FALSE(bets.nextBetButton->interactable);

  // A tap beside the offer refuses it, also one on Play.
  Tap(*panel.playButton);
  EXPECT_EQ(plays, 0);
  EXPECT_FALSE(offer.IsOnScreen());
  EXPECT_EQ(panel.CurrentBet(), 20);
  Tap(*panel.playButton);
  EXPECT_EQ(plays, 1);

  // So does a step back.
  Tap(*bets.nextBetButton);
  Tap(*bets.prevBetButton);
  EXPECT_FALSE(offer.IsOnScreen());
  EXPECT_EQ(panel.CurrentBet(), 20);

  Tap(*bets.nextBetButton);
  Tap(*offer.rewardedVideoBtn);
  WatchVideo();
  // The account's index rises by one for each video watched, while the panel moves on to the bet
  // just unlocked.
  EXPECT_EQ(account->UnlockedBetIndex(), 1);
  EXPECT_FALSE(offer.IsOnScreen());
  EXPECT_EQ(panel.CurrentBet(), 50);

  Tap(*bets.nextBetButton);
  EXPECT_TRUE(offer.IsOnScreen()) << "each video unlocks one bet";
  Tap(*offer.rewardedVideoBtn);
  WatchVideo();
  EXPECT_EQ(account->UnlockedBetIndex(), 2);
}

TEST_F(BetPicker, TheOfferLeavesTheRowAsItWas) {
  panel.UpdateBets({10, 20}, 1, 0);
  // The row is already lifted to another layer and stays so while this local lives. The offer has
  // to give back that layer, not the normal one.
  Lift tutorial(bets.node(), "Tutorial", 3);
  Tap(*bets.nextBetButton);
  const auto layer = [this] { return bets.node().GetAll<Canvas>().back()->layer(); };
  EXPECT_EQ(layer(), "Popover");
  // The offer goes here without an answer, so it must also restore the row when the panel is
  // switched off.
  panel.node().SetActive(false);
  EXPECT_EQ(layer(), "Tutorial");
  EXPECT_FALSE(offer.background->active());
}

// --- Chips

struct BetCarousel : PanelTest {
  GameControlGroup& panel = Build([](GameControlGroup& panel) { BetChips(panel); });
  CarouselBetController& bets = static_cast<CarouselBetController&>(*panel.betController);
};

TEST_F(BetCarousel, AChipIsPickedWithATap) {
  panel.UpdateBets({10, 50, 100}, 65535, 0);
  Wait(0.5);
  Tap(*bets.Items()[2]);
  EXPECT_EQ(panel.CurrentBet(), 100);
  EXPECT_EQ(bets.SelectedChip(), bets.Items()[2].get());
  // A shorter list replaces the chips. The template isn't one of the items and must stay hidden.
  panel.UpdateBets({10, 20}, 65535, 0);
  EXPECT_EQ(bets.Items().size(), 2u);
  EXPECT_FALSE(bets.itemTemplate->node().active());
}

// --- The slider

struct BetSliderTest : PanelTest {
  GameControlGroup& panel = Build([](GameControlGroup& panel) { BetSlider(panel); });
  SnappingSliderBetController& bets = static_cast<SnappingSliderBetController&>(*panel.betController);
  SnappingSlider& slider = *bets.snappingSlider;
  Ear<BetIndexChangedEvent, int> picked{&BetIndexChangedEvent::Index};

  // Where the handle's middle stands at that value.
  Vec2 At(float value) {
    // The value is turned into a share of the bar's width and then into canvas coordinates. With a
    // maximum of 3, the value 1.5 lies in the middle.
    const Node& bar = *slider.Slider().handle->parent();
    const Rect rect = bar.LocalRect();
    return bar.ToCanvas() * Vec2{rect.min.x + rect.width() * value / slider.Slider().max(), rect.center().y};
  }
};

TEST_F(BetSliderTest, SticksAtTheStopsAndRunsAheadBetweenThem) {
  panel.UpdateBets({10, 20, 50, 100}, 65535, 0);
  // Near a stop the handle stays on it, then it moves faster than the finger and catches up half
  // way. The figures fit a handle that sticks up to 0.22 from a stop and crosses in the remaining
  // 0.56: for 2.3 that is 0.08 / 0.56 = 0.142857. Exactly half way, the lower bet is still the
  // chosen one.
  const struct {
    float finger, handle;
    int stop;
  } kCases[] = {{2.1f, 2, 2}, {2.3f, 2.142857f, 2}, {2.5f, 2.5f, 2}, {2.8f, 3, 3}, {0.2f, 0, 0}, {9, 3, 3}};
  for (const auto& [finger, handle, stop] : kCases) {
    slider.SimulateDrag(finger);
    EXPECT_FLOAT_EQ(slider.Value(), handle) << finger;
    EXPECT_EQ(panel.SelectedBetIndex(), stop) << finger;
  }
}

TEST_F(BetSliderTest, TheFingerPicksEachBetThatItReachesAndTheHandleSettles) {
  panel.UpdateBets({10, 20, 50, 100}, 65535, 0);
  // UpdateBets has announced its own index, which must not count as picked by the finger.
  picked.heard.clear();
  engine.touch.Down(0, At(0));
  for (float value = 0; value <= 1.5f; value += 0.05f) {
    engine.touch.Move(0, At(value));
    Wait(0.01);
  }
  EXPECT_EQ(picked.heard, (std::vector{1}));
  // Repeated additions of 0.05f need not arrive at exactly 1.5, so the finger is put there once
  // more before the text is compared.
  engine.touch.Move(0, At(1.5f));
  EXPECT_EQ(bets.valueText->text(), "35") << "half way from 20 to 50";
  slider.SimulateDrag(0);
  EXPECT_FLOAT_EQ(slider.Value(), 1.5f) << "the finger holds it";

  // Past the half, the release goes to stop 2. The bet changes in the same moment, while the
  // handle needs some frames to get there, so both are checked apart.
  engine.touch.Move(0, At(1.6f));
  engine.touch.Up(0, At(1.6f));
  EXPECT_EQ(panel.CurrentBet(), 50) << "at once, before the handle is there";
  Wait(0.2);
  EXPECT_FLOAT_EQ(slider.Value(), 2);
  EXPECT_EQ(bets.valueText->text(), "50");
  EXPECT_EQ(picked.heard, (std::vector{1, 2}));
}

}  // namespace
}  // namespace gems

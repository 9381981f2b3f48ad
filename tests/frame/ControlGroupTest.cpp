/*
 * Checks how control panels change their buttons, amounts and size as a round goes on, without any
 * game behind them. Each test builds one panel, calls its update methods as a game would, and
 * reads the nodes back, after some frames where a change is animated. MinePanel shares one build
 * between its three tests; the other tests build their own panel on PanelTest.
 */
#include "frame/PanelTest.h"
#include "frame/controls/PollarnGameControlGroup.h"
#include "frame/controls/VontraGameControlGroup.h"

namespace gems {
namespace {

struct MinePanel : PanelTest {
  MineGameControlGroup& panel = Build<MineGameControlGroup>([](MineGameControlGroup& panel) {
    BetRow(panel);
    PlayButton(panel);
    TakeButton(panel);
    KeepBetReadable(panel);
  });
};

TEST_F(MinePanel, TheTakeButtonSaysWhatTheStakeIsWorthByNow) {
  // The amount is stake times multiplier: 5 * 1.5 = 7.5 becomes 8, while 5 * 0.5 = 2.5 becomes 2.
  // Awaiting shows 0 whatever the multiplier is.
  const struct {
    PayoutState state;
    int64_t stake;
    float multiplier;
    const char* amount;
  } kCases[] = {{PayoutState::Ready, 5, 1.5f, ">8"},  // halves go to the even neighbour
                {PayoutState::Ready, 5, 0.5f, ">2"},
                {PayoutState::Ready, 1000, 1.3f, ">1.300"},
                {PayoutState::Awaiting, 5, 1.5f, ">0"}};
  const Text& label = *LookOf(*panel.payoutButton).label;
  for (const auto& [state, stake, multiplier, amount] : kCases) {
    panel.UpdatePayoutButton(state, stake, multiplier);
    // The ">" before the number ends the markup in front of it, so ">8" cannot match the tail of a
    // longer number such as 18.
    EXPECT_TRUE(label.text().ends_with(amount)) << label.text();
    EXPECT_EQ(panel.payoutButton->interactable, state == PayoutState::Ready);
    EXPECT_FALSE(panel.playButton->node().active());
  }
  panel.UpdatePayoutButton(PayoutState::NotPlaying, 5, {});
  EXPECT_TRUE(panel.playButton->node().active());
  EXPECT_FALSE(panel.payoutButton->node().active());
}

TEST_F(MinePanel, TheTakeButtonKeepsItsLookWhileACellOpens) {
  panel.UpdatePayoutButton(PayoutState::Ready, 5, 2);
  Wait(0.5);
  panel.UpdatePayoutButton(PayoutState::Awaiting, 5, {});
  Wait(2);  // a key may lie there
  EXPECT_EQ(LookOf(*panel.payoutButton).label->paint.color, Corners(Warm::Ink));
}

TEST_F(MinePanel, TheBetStaysInSightWithoutItsButtons) {
  // The button is looked up in the whole hierarchy, because it may vanish through a parent that is
  // switched off.
  panel.SetControlState(true);
  EXPECT_FALSE(panel.betController->nextBetButton->node().activeInHierarchy());
  EXPECT_TRUE(panel.blockWhilePlaying.empty());
  panel.SetControlState(false);
  EXPECT_TRUE(panel.betController->nextBetButton->node().activeInHierarchy());
}

TEST_F(PanelTest, TheCashOutButtonChangesItsLookUntilTheNextRound) {
  using State = VontraGameControlGroup::ButtonState;
  auto& panel = Build<VontraGameControlGroup>([](VontraGameControlGroup& panel) {
    Button& play = PlayButton(panel);
    for (auto& look : panel.buttonStateImages) {
      look = play.node().AddChild("Look").Add<CanvasGroup>();
      look->alpha = 0;
    }
  });
  const struct {
    State state;
    bool canBePressed;
    // The rows run in order on one panel, so each also checks the change from the row before: the
    // looks pile up from Payout to FlyAway, and Ready clears them all.
    std::array<float, 4> looks;
  } kCases[] = {{State::Payout, true, {0, 1, 0, 0}},
                {State::Hold, false, {0, 1, 1, 0}},
                {State::FlyAway, false, {0, 1, 1, 1}},
                {State::Ready, true, {0, 0, 0, 0}}};
  for (const auto& [state, canBePressed, looks] : kCases) {
    panel.UpdatePlayButton(state);
    Wait(0.15);
    EXPECT_EQ(panel.playButton->interactable, canBePressed);
    const bool isOut = LookOf(*panel.playButton).face().Get<CanvasGroup>()->alpha < 1;
    EXPECT_EQ(isOut, !canBePressed);
    for (size_t i = 0; i < 4; ++i) EXPECT_EQ(panel.buttonStateImages[i]->alpha, looks[i]) << i;
  }
}

// A new record may leave nothing to choose, also while the panel still comes back from a round.
TEST_F(PanelTest, WithoutChoicesItIsLower) {
  auto& panel = Build<PollarnGameControlGroup>([](PollarnGameControlGroup& panel) {
    BetSlider(panel);
    BoardPicker(panel, "art/i-rows", "Rows");
    PlayButton(panel);
    StepButtons(panel, "Take", "Go");
  });
  const auto place = [&panel] {
    // Pairs compare by height first; the place of the bet row decides only between equal heights.
    return std::pair(panel.node().Height(), panel.betController->node().anchoredPosition().y);
  };
  panel.UpdateSelections(1, 3, {}, {});
  const auto withChoices = place();
  panel.UpdateSelections(1, 1, {}, {});
  const auto without = place();
  EXPECT_LT(without, withChoices);

  panel.UpdateSelections(1, 3, {}, {});
  // There is no wait before this check: outside a round, the new selections must take their place
  // at once.
  EXPECT_EQ(place(), withChoices);
  panel.MakeRoomForRound();
  Wait(0.5);
  panel.MakeRoomForBetting();
  Wait(0.1);
  // This comes 0.1 seconds into the way back, so the running animation must not end at the taller
  // layout it set out for.
  panel.UpdateSelections(1, 1, {}, {});
  Wait(0.5);
  EXPECT_EQ(place(), without);
}

}  // namespace
}  // namespace gems

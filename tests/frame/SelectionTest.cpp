/*
 * Checks how risk and board are chosen, unlocked by videos and limited by what the player has
 * stored. It starts with the rule for the state of an option and goes on to three ways of
 * choosing: unfolding lists, minus and plus, and a slider with stops. Each fixture builds a panel,
 * sets its options through UpdateSelections and then acts by touch. Stored values arrive as data
 * events, so whether they come before or after the options are set makes a difference.
 */
#include "frame/PanelTest.h"

namespace gems {
namespace {

using enum ButtonType;

// --- Rules

TEST(Options, AreFreeUpToTheLastUnlockedOne) {
  // Behind the last unlocked option comes one that a video unlocks, then the first locked one, and
  // the rest are plainly locked. With 1 as the last unlocked, option 2 is Rewarded, 3 is
  // FirstLocked and 4 is Locked. When the last option is unlocked, as in the third row, none of
  // these states appears.
  const struct {
    int selected, lastUnlocked;
    std::vector<ButtonType> states;
  } kCases[] = {{0, 1, {Selected, NotSelected, Rewarded, FirstLocked, Locked}},
                {0, 0, {Selected, Rewarded, FirstLocked, Locked, Locked}},
                {4, 4, {NotSelected, NotSelected, NotSelected, NotSelected, Selected}}};
  for (const auto& [selected, lastUnlocked, states] : kCases) {
    for (int i = 0; i < 5; ++i) EXPECT_EQ(StateOfOption(i, selected, lastUnlocked), states[i]) << i;
  }
}

// --- Risk and board as pickers

struct Pickers : PanelTest {
  // The members below are taken from this panel, so it has to be declared before them.
  GameControlGroup& panel = Build([](GameControlGroup& panel) {
    RiskPicker(panel);
    BoardPicker(panel, "art/i-rows", "Rows");
  });
  SelectionController& choice = *panel.selectionController;
  UnfoldingSelector& risks = static_cast<UnfoldingSelector&>(*choice.riskSelector);
  UnfoldingSelector& boards = static_cast<UnfoldingSelector&>(*choice.boardSelector);
  Ear<RiskFactorChangedEvent, int> pickedRisks{&RiskFactorChangedEvent::Index};

  // Three risks and four boards.
  void Open(SelectionRelationship relationship = SelectionRelationship::Independent) {
    choice.relationship = relationship;
    // With -1 no choice is carried over, so the update that follows starts from what is unlocked.
    // The relationship has to be set before that update, which already uses it.
    choice.ConfigureSelectedIndices(-1, -1);
    panel.UpdateSelections(3, 4, {"Low", "Medium", "High"}, {"8", "10", "12", "14"});
    Wait(0.1);
  }
  SelectionItem& Option(UnfoldingSelector& selector, size_t index) {
    // The options can be tapped only while the list is unfolded, so it is opened first if need be.
    // An index outside the list throws.
    if (!selector.popover->IsOnScreen()) Tap(selector);
    return *selector.items().at(index);
  }
};

TEST_F(Pickers, BeginWithWhatWasUnlockedLast) {
  Store("lubi", 2);
  // The index 7 is brought down to 2, the last of three risks.
  Store("luri", 7);  // from a game with more risks
  Open();
  EXPECT_EQ(choice.SelectedBoardIndex(), 2);
  EXPECT_EQ(choice.SelectedRiskIndex(), 2);
  EXPECT_EQ(boards.currentSelectionText->text(), "12");

  // Another panel takes over what was chosen; a shorter list keeps the choice inside.
  choice.ConfigureSelectedIndices(1, 3);
  panel.UpdateSelections(3, 2, {}, {});
  EXPECT_EQ(choice.SelectedRiskIndex(), 1);
  EXPECT_EQ(choice.SelectedBoardIndex(), 1);
}

TEST_F(Pickers, ATapChoosesAFreeOptionAndOnlyThat) {
  Store("luri", 1);
  Open();
  // Opening the panel may already have raised changes; from here only the taps count.
  pickedRisks.heard.clear();
  Tap(Option(risks, 0));
  EXPECT_EQ(choice.SelectedRiskIndex(), 0);
  EXPECT_EQ(risks.currentSelectionText->text(), "Low");
  EXPECT_FALSE(risks.popover->IsOnScreen());

  Tap(Option(risks, 0));  // once more the same
  // The second tap on the chosen option folds the list but raises no further change.
  EXPECT_EQ(pickedRisks.heard, (std::vector{0}));
  EXPECT_FALSE(risks.popover->IsOnScreen());

  // No board has been unlocked, so 3 is locked. The tap neither chooses it nor folds the list;
  // only a tap beside the list does that.
  Tap(Option(boards, 3));
  EXPECT_EQ(choice.SelectedBoardIndex(), 0);
  EXPECT_TRUE(boards.popover->IsOnScreen());
  TapAt({0, 800});
  EXPECT_FALSE(boards.popover->IsOnScreen());
}

// What happens, in its order.
struct Listener : Object {
  std::string story;

  Listener() {
    // Handlers raise further events while they run. The listener has to hear an event before them,
    // or the consequence would be written down ahead of its cause.
    Observer::Get<RewardedVideoCompleteEvent>().SubscribePrimary(*this, &Listener::OnVideo);
    Observer::Get<RewardedSelectorUnlockedEvent>().SubscribePrimary(*this, &Listener::OnUnlock);
    Observer::Get<PlayerDataUpdateRequestEvent>().SubscribePrimary(*this, &Listener::OnData);
    Observer::Get<RiskFactorChangedEvent>().SubscribePrimary(*this, &Listener::OnRisk);
  }
  void OnVideo(const RewardedVideoCompleteEvent&) { story += "video "; }
  void OnUnlock(const RewardedSelectorUnlockedEvent& unlock) {
    story += "unlock " + std::to_string(unlock.UnlockedIndex) + ' ';
  }
  void OnData(const PlayerDataUpdateRequestEvent& data) { story += data.Key + ' ' + data.Value.Text() + ' '; }
  void OnRisk(const RiskFactorChangedEvent& change) { story += "risk " + std::to_string(change.Index) + ' '; }
};

TEST_F(Pickers, EachVideoUnlocksTheNextOptionAndChoosesIt) {
  Open();
  // Created after the opening, so the story begins with the tap.
  Listener listener;
  Tap(Option(risks, 1));
  EXPECT_TRUE(risks.items()[1]->rewardedButton->loadingObj->active());
  WatchVideo();
  // The unlock is announced first, then stored, and only then is the risk chosen. Whoever hears of
  // the new choice can thus rely on the stored unlock.
  EXPECT_EQ(listener.story, "video unlock 1 luri 1 risk 1 ");
  EXPECT_EQ(choice.SelectedRiskIndex(), 1);
  EXPECT_FALSE(risks.popover->IsOnScreen());
  EXPECT_EQ(Option(risks, 2).CurrentState(), Rewarded);

  // One that is given up unlocks nothing.
  ServiceSwitches::Get().adverts = AdvertTrouble::Close;
  Tap(Option(risks, 2));
  WatchVideo();
  EXPECT_EQ(account->UnlockedRiskIndex(), 1);
  EXPECT_TRUE(risks.popover->IsOnScreen());
  EXPECT_FALSE(risks.items()[2]->rewardedButton->loadingObj->active());
}

TEST_F(Pickers, UnlocksThatDependOnTheOtherChoiceAreKeptForEachOfIts) {
  // Leaves boards 0 to 2 free to choose, and the panel opens on board 2.
  Store("lubi", 2);
  Open(SelectionRelationship::BoardDependentRisk);
  Tap(Option(risks, 1));
  WatchVideo();
  // The position is the board and the value its last unlocked risk. The video was watched on board
  // 2, and the boards before it are filled up with 0.
  EXPECT_EQ(account->UnlockedRiskFactorByBoard(), (std::vector{0, 0, 1}));
  Tap(Option(boards, 0));
  EXPECT_EQ(choice.SelectedRiskIndex(), 0) << "on this board only the lowest is free";
  Tap(Option(boards, 2));
  EXPECT_EQ(choice.SelectedRiskIndex(), 1);
  Tap(Option(boards, 1));
  Tap(Option(risks, 1));
  WatchVideo();
  EXPECT_EQ(account->UnlockedRiskFactorByBoard(), (std::vector{0, 1, 1}));
}

TEST_F(Pickers, BoardsThatDependOnTheRiskFollowIt) {
  Store("luri", 1);
  // Only risk 0 has an entry, which unlocks boards up to 2. The panel opens on risk 1, for which
  // nothing is stored, so its board is 0.
  Store("lubibr", Json::List{2});
  Open(SelectionRelationship::RiskDependentBoard);
  EXPECT_EQ(choice.SelectedBoardIndex(), 0);
  Tap(Option(risks, 0));
  EXPECT_EQ(choice.SelectedBoardIndex(), 2);
  EXPECT_EQ(boards.currentSelectionText->text(), "12");
}

// On opening, and when a new configuration takes away the option that was chosen.
TEST_F(Pickers, WhatIsUnlockedOnOneIsNotChosenOnAnother) {
  using enum SelectionRelationship;
  using Chosen = std::pair<int, int>;  // risk and board
  const struct {
    SelectionRelationship relationship;
    const char *unlocked, *unlockedByOther;
    Chosen opened, counts, after;
  } kCases[] = {{BoardDependentRisk, "lubi", "lurfibb", {1, 2}, {3, 2}, {0, 1}},
                {RiskDependentBoard, "luri", "lubibr", {2, 1}, {2, 4}, {1, 0}}};
  for (const auto& [relationship, unlocked, unlockedByOther, opened, counts, after] : kCases) {
    Store(unlocked, 2);
    Store(unlockedByOther, Json::List{2, 0, 1});
    choice.ConfigureSelectedIndices(0, 0);  // as in a new panel
    Open(relationship);
    EXPECT_EQ(Chosen(choice.SelectedRiskIndex(), choice.SelectedBoardIndex()), opened) << unlocked;
    panel.UpdateSelections(counts.first, counts.second, {}, {});
    EXPECT_EQ(Chosen(choice.SelectedRiskIndex(), choice.SelectedBoardIndex()), after) << unlocked;
  }
}

TEST_F(Pickers, NothingIsChosenForAPlayerWhoseRoundRuns) {
  Open();
  // Puts the panel into the state of a running round without starting one.
  for (const auto& group : panel.blockWhilePlaying) group->blocksTouches = false;
  Store("luri", 2);
  // The unlock that arrives now makes risk 2 free, as its state shows, but the choice must not
  // move under a running round.
  EXPECT_EQ(choice.SelectedRiskIndex(), 0);
  EXPECT_EQ(risks.items()[2]->CurrentState(), NotSelected);
}

// What it had goes to the other choice; without any, to the game.
TEST_F(PanelTest, AChoiceOfOneIsNone) {
  GameControlGroup& panel = Build([](GameControlGroup& panel) {
    BetRow(panel);
    RiskPicker(panel);
    BoardPicker(panel, "art/i-rows", "Rows");
    PlayButton(panel);
  });
  // A neighbour of the panel that leaves 680 units free at the bottom, just the height of the full
  // panel, so it shows where the space goes.
  Node& stage = panel.node().parent()->AddChild("Stage", Stretch{.bottom = 680});
  const Node& risks = *panel.selectionController->RiskSelectorRoot();
  const Node& boards = *panel.selectionController->BoardSelectorRoot();
  const float height = stage.Height(), bet = panel.betController->node().anchoredPosition().y;
  // One choice left alone takes the full width, and two share it with 498 each. If neither is
  // left, the panel gets 132 lower, from 680 to 548, the bet row moves down by as much and the
  // stage grows by it. The last row brings both back, so the panel has to regain its full height.
  const struct {
    int riskCount, boardCount;
    float riskWidth, boardWidth, down;
  } kCases[] = {
      {3, 1, Spots::Width, 0, 0}, {1, 3, 0, Spots::Width, 0}, {1, 1, 0, 0, 132}, {3, 3, 498, 498, 0}};
  for (const auto& [riskCount, boardCount, riskWidth, boardWidth, down] : kCases) {
    panel.UpdateSelections(riskCount, boardCount, {}, {});
    Wait(0.1);
    // A hidden selector may keep its old width, so it is counted as 0.
    EXPECT_EQ(risks.activeInHierarchy() ? risks.Width() : 0, riskWidth) << boardCount;
    EXPECT_EQ(boards.activeInHierarchy() ? boards.Width() : 0, boardWidth) << riskCount;
    EXPECT_EQ(panel.node().Height(), 680 - down);
    EXPECT_EQ(panel.betController->node().anchoredPosition().y, bet - down);
    EXPECT_EQ(stage.Height(), height + down);
  }
}

// --- Minus and plus

struct RiskSteps : PanelTest {
  GameControlGroup& panel = Build([](GameControlGroup& panel) { RiskStepper(panel); });
  SelectionController& choice = *panel.selectionController;
  RewardedPagingSelector& risks = static_cast<RewardedPagingSelector&>(*choice.riskSelector);

  RiskSteps() { panel.UpdateSelections(3, 0, {"Low", "Medium", "High"}, {}); }
};

TEST_F(RiskSteps, ThePlusBehindTheLastUnlockedRiskStartsAVideo) {
  // Neither a video that doesn't load nor one that is given up leaves the buttons dead.
  for (const AdvertTrouble trouble : {AdvertTrouble::NoFill, AdvertTrouble::Close}) {
    ServiceSwitches::Get().adverts = trouble;
    Tap(*risks.plusButton);
    EXPECT_FALSE(risks.plusButton->interactable);
    WatchVideo();
    // The choice stays at 0 in both cases, so the second pass begins just like the first.
    EXPECT_EQ(choice.SelectedRiskIndex(), 0);
    EXPECT_TRUE(risks.plusButton->interactable);
  }

  ServiceSwitches::Get().adverts = AdvertTrouble::None;
  Tap(*risks.plusButton);
  WatchVideo();
  EXPECT_EQ(choice.SelectedRiskIndex(), 1);
  Tap(*risks.minusButton);
  EXPECT_EQ(choice.SelectedRiskIndex(), 0);
  // Risk 1 is unlocked by now, so the plus no longer announces a video for it.
  EXPECT_FALSE(risks.rewardedMark->active());
  Tap(*risks.plusButton);
  EXPECT_EQ(choice.SelectedRiskIndex(), 1) << "it stays unlocked";
}

// --- A slider with stops

struct BoardSteps : PanelTest {
  GameControlGroup& panel = Build([](GameControlGroup& panel) { BoardSlider(panel, "Size"); });
  SelectionController& choice = *panel.selectionController;
  SteppedBoardSelector& boards = static_cast<SteppedBoardSelector&>(*choice.boardSelector);

  BoardSteps() {
    // Stored before the options are set, so the slider starts at board 1 with 0 and 1 free.
    Store("lubi", 1);
    panel.UpdateSelections(0, 5, {}, {"3", "4", "5", "6", "7"});
    Wait(0.1);
  }
  Vec2 MiddleOf(size_t option) { return boards.items()[option]->node().WorldCenter() * kUnitsPerWorld; }
  void DragTo(size_t option) {
    engine.touch.Down(0, boards.slider->handle->WorldCenter() * kUnitsPerWorld);
    // Press, movement and release each get frames of their own, so the slider sees a drag and not
    // a single jump.
    Wait(0.05);
    engine.touch.Move(0, MiddleOf(option));
    Wait(0.05);
    engine.touch.Up(0, MiddleOf(option));
    Wait(0.05);
  }
};

TEST_F(BoardSteps, TheHandleStopsInTheMiddleOfTheOptions) {
  for (const size_t option : {0, 1}) {
    DragTo(option);
    EXPECT_EQ(choice.SelectedBoardIndex(), static_cast<int>(option));
    // The handle has to stand over the option itself, within one unit, and not merely have the
    // right value.
    EXPECT_NEAR(boards.slider->handle->WorldCenter().x * kUnitsPerWorld, MiddleOf(option).x, 1);
  }
}

TEST_F(BoardSteps, BehindTheUnlockedOnesItWaitsForTheVideoOfTheFirstLockedOne) {
  for (const AdvertTrouble trouble : {AdvertTrouble::NoFill, AdvertTrouble::Close}) {
    ServiceSwitches::Get().adverts = trouble;
    DragTo(3);
    // Released at 3, the handle goes back to 2, the first locked option, since a video unlocks
    // only the next one. The slider stays blocked there until the video has ended.
    EXPECT_EQ(boards.slider->value(), 2);
    EXPECT_FALSE(boards.slider->interactable);
    WatchVideo();
    // Without the reward the handle returns to board 1, the last one unlocked, and can be dragged
    // again.
    EXPECT_EQ(boards.slider->value(), 1);
    EXPECT_TRUE(boards.slider->interactable);
  }
  ServiceSwitches::Get().adverts = AdvertTrouble::None;
  DragTo(3);
  WatchVideo();
  // The drag again went to 3, but the video unlocks and chooses 2, whose label is \"5\".
  EXPECT_EQ(choice.SelectedBoardIndex(), 2);
  EXPECT_EQ(boards.slider->value(), 2);
  EXPECT_EQ(boards.currentSelectionText->text(), "5");
}

}  // namespace
}  // namespace gems

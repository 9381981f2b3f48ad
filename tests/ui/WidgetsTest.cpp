/*
 * Tests the small widgets one by one, each on a node of a running engine in simulated time. A test
 * wires up the parts a widget refers to, changes its input, lets frames pass with Wait where
 * something moves, and reads back sizes, texts, rotations or the callbacks that came. Expectations
 * without a Wait before them demand that the change happens within the call itself. The last group
 * adds an account and feeds it through events, so that balance and best score travel the same way
 * from event to widget.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/base/Log.h"
#include "platform/controls/ScrollView.h"
#include "platform/data/Format.h"
#include "shell/config/SlotModel.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/effects/GemFlight.h"
#include "ui/effects/GemVFX.h"
#include "ui/widgets/BalloonInflateImage.h"
#include "ui/widgets/BestScorePanel.h"
#include "ui/widgets/CircleFillHandler.h"
#include "ui/widgets/ConfigByState.h"
#include "ui/widgets/FadedVerticalScrollView.h"
#include "ui/widgets/FitsRoom.h"
#include "ui/widgets/GemDisplay.h"
#include "ui/widgets/PagingController.h"
#include "ui/widgets/RectStater.h"
#include "ui/widgets/ScalerByRectChange.h"
#include "ui/widgets/ShakeController.h"
#include "ui/widgets/SteppedDynamicProgressBar.h"
#include "ui/widgets/TextReplicator.h"
#include "ui/widgets/TouchExpectedItem.h"
#include "ui/widgets/UIImageGroup.h"
#include "ui/widgets/UVScrollController.h"
#include "ui/widgets/WidthDrivenRotation.h"

namespace gems {
namespace {

struct WidgetsTest : testing::Test {
  Engine engine{{}};
  Node& root = engine.scene.root();

  void Wait(double seconds) {
    // Counts down in hundredths and stops short of zero, so that rounding does not add a frame.
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
  // Switched off until the widget has all that it needs.
  template <typename Widget>
  Widget& Hidden(const Place& place = {}) {
    // The node is off before the widget is added. A test fills in the references and then calls
    // SetActive(true), so the widget does not start with empty ones.
    Node& node = root.AddChild("Widget", place);
    node.SetActive(false);
    return node.Add<Widget>();
  }
};

// --- Paging

TEST_F(WidgetsTest, PagingStopsAtItsEndsOrGoesRound) {
  using Paging = PagingController;
  auto& paging = root.Add<Paging>();
  std::string told;
  paging.onPageChanged.Add(paging, [&](int page) { told += std::to_string(page) + " "; });
  const auto steps = [&](const char* moves) {
    for (; *moves; ++moves) *moves == '+' ? paging.Next() : paging.Previous();
    // Hands over what was announced since the last call and empties it, so each expectation sees
    // only its own steps. Announcements made by Setup before the call are included.
    return std::exchange(told, {});
  };
  constexpr auto kLimited = Paging::TransitionType::Limited, kLooped = Paging::TransitionType::Looped;

  // Page 9 of 5 becomes 4 and is announced. The step forwards at the end says nothing, then come 3
  // and 4.
  paging.Setup(5, kLimited, 9);
  EXPECT_EQ(steps("+-+"), "4 3 4 ");
  // The quiet setup does not announce page 1. Two of the three steps back meet the start and stay
  // silent.
  paging.SetupQuietly(5, kLimited, 1);
  EXPECT_EQ(steps("---+"), "0 1 ");
  paging.SetupQuietly(5, kLooped, 4);
  EXPECT_EQ(steps("+-"), "0 4 ");

  // Even in a looped pager a chosen page is held to the ends and not wrapped: -3 gives 0, where
  // going round would give 2.
  for (int page : {-3, 7, 7}) paging.SetIndex(page);
  EXPECT_EQ(steps(""), "0 4 4 ") << "a page that is chosen again is announced again";

  // Without pages the index is -1 and steps do nothing, whether limited or looped.
  paging.Setup(0, kLimited, 3);
  EXPECT_EQ(steps("+-"), "-1 ");
  paging.SetupQuietly(0, kLooped, 0);
  EXPECT_EQ(steps("+-"), "");
  paging.SetIndex(0);
  EXPECT_EQ(steps(""), "0 ");
}

// --- Bars

TEST_F(WidgetsTest, ABarFillsWhatItsOffsetLeaves) {
  auto& bar = root.AddChild("Bar", Place::Center({}, {314, 40})).Add<DynamicProgressBar>();
  BuildProgressBar(bar);
  bar.rightOffset = 20;
  bar.SetProgress(0.5f, false);
  // Half of 280. Of the 314 units the offset takes 20, and 14 more stay free.
  EXPECT_EQ(bar.fill->Width(), 140);
  const Task<> overtaken = bar.SetProgressAsync(0, true);
  Wait(0.1);
  // Overtakes the way to 0. The task of the overtaken one completes, so its awaiter does not hang,
  // and the fill goes on from where it is. 1.7 is held to 1.
  const Task<> last = bar.SetProgressAsync(1.7f, true);
  Wait(0.02);
  EXPECT_TRUE(overtaken.completed());
  EXPECT_GT(bar.fill->Width(), 0);
  EXPECT_FALSE(last.completed());
  Wait(0.3);
  EXPECT_TRUE(last.completed());
  EXPECT_EQ(bar.fill->Width(), 280);
  EXPECT_EQ(bar.progress(), 1);

  // With no duration even an animated change is finished when the call returns. An offset wider
  // than the bar leaves a width of 0, not a negative one.
  bar.duration = {};
  bar.rightOffset = 400;
  bar.SetProgress(1, true);
  EXPECT_EQ(bar.fill->Width(), 0);
}

TEST_F(WidgetsTest, AStepBarMarksTheWay) {
  auto& bar = AddStepBar(root, Place::Center({}, {836, 30}));
  const auto markers = [&] {
    std::string seen;
    for (const auto* item : bar.itemContainer->GetAllInChildren<ProgressBarItem>()) {
      seen += item->indexText->text() + ":" + item->multiplierText->text() + "@" +
              FormatArgument(item->node().anchorMin().x).Plain() + "nCp"[int(item->itemState.state())] +
              "-HT"[int(item->coinResultState.state())] + " ";
    }
    return seen;
  };
  bar.Setup({1.5f, 2, 4, 8});
  bar.SetProgress(0.5f, false);
  using Side = ProgressBarItem::CoinResultState;
  // Steps count from 0 while the markers' texts count from 1, so step 1 is the marker "2".
  bar.UpdateStep(1, ProgressState::Passed, Side::Tail);
  bar.UpdateStep(2, ProgressState::Current, Side::None);
  EXPECT_EQ(markers(), "1:x1.50@0.25n- 2:x2.00@0.5pT 3:x4.00@0.75C- 4:x8.00@1n- ");

  // A new setup drops the surplus markers, their states and the progress. Step 2 lies beyond the
  // two that are left and changes nothing.
  bar.Setup({3, 9});
  bar.UpdateStep(2, ProgressState::Passed, Side::Head);
  EXPECT_EQ(markers(), "1:x3.00@0.5n- 2:x9.00@1n- ");
  EXPECT_EQ(bar.progress(), 0);
}

// --- States

TEST_F(WidgetsTest, ARectangleTurnsBackHalfWay) {
  auto& stater = root.AddChild("Board", Place::Center({}, {100, 50})).Add<RectStater>();
  for (float width : {100.0f, 300.0f})
    stater.states.emplace_back(root.AddChild("State", Place::Center({}, {width, 50})));
  std::string log;
  // The listener writes to a local string, so it has to be taken off again before the test ends.
  SetLogListener([&](LogLevel, std::string_view text) { log = text; });

  std::string arrived;
  stater.SetState(1, [&] { arrived += "1"; });
  Wait(0.1);
  // 100 + 0.875 x 200: seven eighths of the way are done after 0.1 s.
  EXPECT_NEAR(stater.node().Width(), 275, 0.1f);
  // An index that does not exist is logged. Its callback does not run.
  stater.SetState(2, [&] { arrived += "2"; });
  EXPECT_EQ(log, "Invalid state index: 2");
  // Turns back from the width reached so far, without a jump. The callback of the first change is
  // dropped, so only "0" arrives.
  stater.SetState(0, [&] { arrived += "0"; });
  Wait(0.05);
  EXPECT_GT(stater.node().Width(), 100);
  Wait(0.2);
  EXPECT_EQ(stater.node().Width(), 100);
  EXPECT_EQ(arrived, "0");
  // Width and callback are both done before the call returns.
  stater.SetStateAtOnce(1, [&] { arrived += "!"; });
  EXPECT_EQ(stater.node().Width(), 300);
  EXPECT_EQ(arrived, "0!");
  SetLogListener({});
}

TEST_F(WidgetsTest, LooksOfOneStateAddUp) {
  enum class Group { A, B, C };
  ConfigByState<Group, TextMeshConfig> looks;
  // Both entries for B apply in order: the first sets the font and an outline of 2, the last
  // replaces the outline by 5 and leaves the font alone.
  looks.states = {{Group::B, {.font = Font::Bold, .paint = TextPaint{.outline = 2}}},
                  {Group::A, {.font = Font::ExtraBold}},
                  {Group::B, {.paint = TextPaint{.outline = 5}}}};
  auto& text = root.Add<Text>();
  const std::vector<Ref<Text>> labels{text};
  // C has no entry, so the labels keep the looks of B while the state still moves on to C.
  for (Group group : {Group::B, Group::C}) {
    looks.UpdateItems(group, labels);
    EXPECT_EQ(text.style.font, Font::Bold);
    EXPECT_EQ(text.paint.outline, 5);
    EXPECT_EQ(looks.state(), group);
  }
}

TEST_F(WidgetsTest, ImagesOfAGroupChangeTogetherOrNotAtAll) {
  const Sprite a = Sprite::Load("art/chip"), b = Sprite::Load("art/ball");
  auto &first = root.Add<Image>(), &second = root.Add<Image>();
  UIImageGroup group;
  group.elements = {{first, {a, b, a}}, {second, {b, a}}};
  group.SetState(1);
  EXPECT_EQ(first.Shown(), b);
  EXPECT_EQ(second.Shown(), a);
  // State 2 exists for the first image but not for the second. The check must come before any
  // change, or the first would already show another sprite when the exception flies.
  for (int missing : {-1, 2}) {
    EXPECT_THROW(group.SetState(missing), std::out_of_range);
    EXPECT_EQ(first.Shown(), b);
    EXPECT_EQ(group.state(), 1);
  }
}

// --- What follows something else

TEST_F(WidgetsTest, FadesShowWhereAListGoesOn) {
  auto& faded = Hidden<FadedVerticalScrollView>(Place::Center({}, {500, 1000}));
  faded.scrollRect = faded.node().Add<ScrollView>();
  faded.scrollRect->content = faded.node().AddChild("Content", Place::Top({}, {500, 2000}));
  faded.fadeTop = faded.node().AddChild("Top");
  faded.fadeBottom = faded.node().AddChild("Bottom");
  faded.node().SetActive(true);
  const auto shown = [&] {
    Wait(0.01);
    // "T" and "B" stand for the fades that are switched on at the top and the bottom.
    return std::string(faded.fadeTop->active() ? "T" : "") + (faded.fadeBottom->active() ? "B" : "");
  };
  EXPECT_EQ(shown(), "B");
  // A normalized 1 is the top of the list and 0 its end. 0.015 is near enough to the end for the
  // lower fade to go.
  for (const auto& [at, fades] : {std::pair{0.5f, "TB"}, {0.015f, "T"}, {1.0f, "B"}}) {
    faded.scrollRect->SetNormalizedY(at);
    EXPECT_EQ(shown(), fades) << at;
  }
  // 800 units of content in a view of 1000 leave nothing to scroll to.
  faded.scrollRect->content->SetSize({500, 800});
  EXPECT_EQ(shown(), "");
}

TEST_F(WidgetsTest, ATargetGrowsWithTheSmallerSide) {
  Node& frame = root.AddChild("Frame", Place::Center({}, {100, 50}));
  auto& scaler = frame.Add<ScalerByRectChange>();
  scaler.targetScaleRect = frame.AddChild("Target", Place::Center({}, {100, 50}));
  Wait(0.02);
  EXPECT_EQ(scaler.targetScaleRect->scale(), Vec2(1, 1));
  // Twice as wide and three times as high: the smaller factor, 2, goes to both axes.
  frame.SetSize({200, 150});
  Wait(0.02);
  EXPECT_EQ(scaler.targetScaleRect->scale(), Vec2(2, 2));
}

// Short screens leave it less between the sheet and the top bar.
TEST_F(WidgetsTest, APictureIsAsLargeAsThereIsRoom) {
  // The heights fit 660 units that are not free for the picture. 1384 leaves 724, its full height,
  // and 1022 leaves 362, half of it. 1920 would allow about 1.74 but is held to the largest scale,
  // 1.25.
  for (const auto& [height, scale] : {std::pair{1920.0f, 1.25f}, {1384.0f, 1.0f}, {1022.0f, 0.5f}}) {
    Node& screen = root.AddChild("Screen", Place::Center({}, {1080, height}));
    const Node& picture = AddStageOn(500, screen, {860, 724}, 1.25f);
    Wait(0.02);
    EXPECT_FLOAT_EQ(picture.scale().y, scale);
  }
}

TEST_F(WidgetsTest, NumbersStandUprightInNarrowSlots) {
  auto& rotation = root.Add<WidthDrivenRotation>();
  rotation.referenceRect = root.AddChild("Slot");
  rotation.targetRect = root.AddChild("Number");
  rotation.sizedText = rotation.targetRect->Add<Text>();
  const struct {
    // The rows fit a straight line from width 200, with 90 degrees and size 14, to 800, with 0
    // degrees and size 36; 500 is the middle with 45 and 25. Sizes become whole numbers, as 19.5
    // turns into 20 at width 350. Below 200 the values stay, and inverse swaps the two ends.
    float width;
    bool inverse;
    Vec3 axis;
    float angle, size;
  } kCases[] = {{500, false, {0, 0, 1}, 45, 25},    {350, false, {0, 0, -2}, 67.5f, 20},
                {650, false, {0, 0, 1}, 22.5f, 30}, {100, false, {0, 0, 1}, 90, 14},
                {200, true, {0, 0, 1}, 0, 36},      {650, false, {0, 3, 0}, 22.5f, 30},
                {650, false, {3, 0, 0}, 22.5f, 30}};
  for (const auto& row : kCases) {
    rotation.referenceRect->SetSize({row.width, 10});
    rotation.inverse = row.inverse;
    rotation.rotationAxis = row.axis;
    rotation.Apply();
    // The length of the rotation ignores its axis and sign. An axis of length 2 or 3 must give the
    // same angle as one of length 1.
    EXPECT_NEAR(rotation.targetRect->rotation().Length(), row.angle, 1e-3f) << row.width;
    EXPECT_EQ(rotation.sizedText->style.size, row.size) << row.width;
  }
}

TEST_F(WidgetsTest, AShadowSaysWhatItsTextSays) {
  auto& replicator = Hidden<TextReplicator>();
  auto& follower = replicator.node().Add<Text>("?");
  replicator.guide = root.AddChild("Guide").Add<Text>("100");
  replicator.node().SetActive(true);
  // The text is taken over on switching on, before any frame. Later changes may take a frame.
  EXPECT_EQ(follower.text(), "100");
  replicator.guide->SetText("200");
  Wait(0.01);
  EXPECT_EQ(follower.text(), "200");
}

TEST_F(WidgetsTest, ARoadComesTowardsThePlayerUntilItStops) {
  auto& scroll = root.Add<UVScrollController>();
  scroll.image = root.Add<Image>();
  Wait(0.2);
  EXPECT_NEAR(scroll.image->offset.y, 0.07f, 1e-4f);
  Wait(5);
  // Fits 0.35 a second with whole turns dropped: 0.2 s give 0.07, and 5.2 s give 1.82, which is
  // 0.82 again.
  EXPECT_NEAR(scroll.image->offset.y, 0.82f, 1e-3f);
  // Stopping leaves the picture where it is and does not set it back.
  scroll.StopScroll();
  Wait(1);
  EXPECT_NEAR(scroll.image->offset.y, 0.82f, 1e-3f);
}

TEST_F(WidgetsTest, OnlyAStrongerShakeTakesOver) {
  auto& shaker = Hidden<ShakeController>();
  shaker.shakeTarget = root.AddChild("Board", Place::Center({10, 20}, {100, 100}));
  shaker.node().SetActive(true);
  const auto shake = [](float strength, bool isActive = true) {
    const ShakeModel model{.IsActive = isActive, .Duration = 0.4f, .Strength = strength};
    Raise(ShakeRequestEvent{.Model = model});
  };
  // Distance from the place where the board stood when the widget was switched on.
  const auto offset = [&] { return Distance(shaker.shakeTarget->anchoredPosition(), {10, 20}); };
  shake(8, false);
  Wait(0.1);
  EXPECT_EQ(offset(), 0);
  shake(8);
  Wait(0.1);
  EXPECT_GT(offset(), 0);
  const Vec2 swing = shaker.shakeTarget->anchoredPosition();
  // Weaker than the 8 under way, so it must not move the board or start anew.
  shake(5);
  EXPECT_EQ(shaker.shakeTarget->anchoredPosition(), swing);
  // A stronger shake first puts the board back. Starting from the swing instead would leave it
  // displaced for good at the end.
  shake(100);
  EXPECT_EQ(offset(), 0) << "from where it stood before the first one";
  // 0.45 s after the first shake began it would be over, so what still moves is the second, which
  // has its own 0.4 s.
  Wait(0.35);
  EXPECT_GT(offset(), 0);
  Wait(0.1);
  EXPECT_EQ(offset(), 0);
  shake(3);
  Wait(0.1);
  // Switched off in the middle of a shake, it puts the board back at once.
  shaker.node().SetActive(false);
  EXPECT_EQ(offset(), 0);
}

TEST_F(WidgetsTest, TouchesBesideWhatIsExpectedAreNoticed) {
  auto& guard = root.Add<TouchExpectedItem>();
  Node& button = root.AddChild("Button", Place::Center({}, {100, 100}));
  // Reaches 20 units beyond the button on each side, so a touch at 65 still belongs to it although
  // the button itself ends at 50.
  button.AddChild("Reach", Stretch::All(-20)).Add<TouchArea>();
  root.AddChild("Other", Place::Center({300, 0}, {100, 100})).Add<TouchArea>();
  // Added last and over the whole screen: it must not hide an expected button below it. At -300 it
  // is all that a touch meets.
  root.AddChild("Veil", Stretch{}).Add<TouchArea>();
  int unexpected = 0;
  guard.unexpectedTouchEvent = [&] { ++unexpected; };
  const auto touch = [&](float x) {
    engine.touch.Down(0, {x, 0});
    engine.touch.Up(0, {x, 0});
    return std::exchange(unexpected, 0);
  };
  EXPECT_EQ(touch(300), 0) << "nothing is expected";
  guard.touchExpectedObjects = {button};
  EXPECT_EQ(touch(0), 0);
  EXPECT_EQ(touch(65), 0);
  EXPECT_EQ(touch(300), 1);
  EXPECT_EQ(touch(-300), 1);
  guard.SetEnabled(false);
  EXPECT_EQ(touch(300), 0);
}

TEST_F(WidgetsTest, ABalloonStandsOnItsLowerEndWhileItGrows) {
  auto& balloon = Hidden<BalloonInflateImage>();
  balloon.targetRect = root.AddChild("Balloon", Place::Center({40, 100}, {420, 500}));
  balloon.targetRect->SetScale({0.82f, 0.9f});
  const float foot = balloon.targetRect->RectIn(root).min.y;
  balloon.SetInflation(0.5f);
  // Half inflated, the height has done half of its way from 0.9 to 1.16, while the width has done
  // only about 16 percent of its way from 0.82 to 1.05.
  EXPECT_FLOAT_EQ(balloon.targetRect->scale().x, 0.8559375f);
  EXPECT_FLOAT_EQ(balloon.targetRect->scale().y, 1.03f);
  balloon.node().SetActive(true);
  // Amounts beyond 0 and 1, and steps back, must keep the lower edge in place too.
  for (float amount : {1.4f, 0.3f, -0.2f, 1.0f}) {
    balloon.SetInflation(amount);
    EXPECT_NEAR(balloon.targetRect->RectIn(root).min.y, foot, 0.01f) << amount;
  }
  EXPECT_EQ(balloon.targetRect->scale(), Vec2(1.05f, 1.16f));

  balloon.node().SetActive(false);
  // Moved while switched off. The new place has to become the one it stands on, or the old one
  // would pull it back by 70.
  balloon.targetRect->SetAnchoredPosition(balloon.targetRect->anchoredPosition() + Vec2{0, 70});
  balloon.node().SetActive(true);
  balloon.ResetVisuals();
  EXPECT_NEAR(balloon.targetRect->RectIn(root).min.y, foot + 70, 0.01f);
}

TEST_F(WidgetsTest, ARingFillsAndTurnsItsHandle) {
  auto& ring = root.AddChild("Ring").Add<CircleFillHandler>();
  ring.fillImage = root.Add<Image>();
  ring.fillTip = root.AddChild("Tip");
  ring.fillHandler = root.AddChild("Handler");
  ring.FillCircle(0);
  const Task<> first = ring.FillAsync(1, 1s, Ease::Linear);
  Wait(0.5);
  // Takes over half way. The first task counts as succeeded, not as cancelled.
  const Task<> second = ring.FillAsync(0.25f, 0.1s, Ease::Linear);
  Wait(0.2);
  EXPECT_EQ(first.status(), TaskStatus::Succeeded);
  EXPECT_EQ(second.status(), TaskStatus::Succeeded);
  EXPECT_EQ(ring.fillImage->fill.amount, 0.25f);
  // A quarter of the ring is 90 degrees. Handle and tip turn by the same angle in opposite
  // directions.
  EXPECT_EQ(ring.fillHandler->rotation().z, -90);
  EXPECT_EQ(ring.fillTip->rotation().z, 90);
  const Task<> cut = ring.FillAsync(1, 1s, Ease::Linear);
  // Destroying the ring is what cancels a fill that is still running.
  ring.node().Destroy();
  Wait(0.02);
  EXPECT_EQ(cut.status(), TaskStatus::Cancelled);
}

// --- What shows the player's own numbers

struct ProfileWidgetsTest : WidgetsTest {
  // The base class has built the engine before this. The context points to the account and is
  // declared after it, so it is destroyed first.
  Owned<AccountViewModel> account = Owned<AccountViewModel>::Make();
  AppContext context;

  ProfileWidgetsTest() {
    context.account = account.get();
    account->InitializeAccount();
    account->InitializeInventory();
  }
  static void Grant(int64_t gems) { Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, gems}}}); }
};

TEST_F(ProfileWidgetsTest, TheBalanceCountsOnFromWhatItShows) {
  Grant(1000);
  auto& display = AddGemDisplay(root);
  // The dot in "2.750" separates thousands but is read as a decimal point, hence the factor. This
  // works for balances from 1.000 to 999.999.
  const auto shown = [&] { return std::stof(display.displayText->text()) * 1000; };
  EXPECT_EQ(shown(), 1000);
  Grant(1000);
  Wait(0.5);
  EXPECT_NEAR(shown(), 1750, 1);
  // Comes while 1750 is shown. The count goes on from there towards 2750, and three quarters of
  // those 1000 are done after half a second: 2500.
  Grant(750);
  Wait(0.5);
  EXPECT_NEAR(shown(), 2500, 1);
  Wait(0.5);
  EXPECT_EQ(display.displayText->text(), "2.750");

  display.node().SetActive(false);
  Grant(50);
  Wait(0.1);
  // A credit missed while switched off is shown at once, without counting.
  display.node().SetActive(true);
  EXPECT_EQ(display.displayText->text(), "2.800");
}

// They set out just after the credit. Those that are cut off keep nobody waiting.
TEST_F(ProfileWidgetsTest, TheBalanceCountsWhenTheFirstGemArrives) {
  Grant(1000);
  auto& display = AddGemDisplay(root);
  for (const bool isCutOff : {false, true}) {
    const std::string before = display.displayText->text();
    Grant(1000);
    // The gems start after the credit but before the next frame, so the display has not begun to
    // count and waits for them.
    FlyGemsToBalance(root.AddChild("Won"));
    Wait(0.5);
    EXPECT_EQ(display.displayText->text(), before);
    if (isCutOff) {
      for (GemVFX* gem : root.GetAllInChildren<GemVFX>()) gem->node().Destroy();
    }
    // With all gems destroyed none can arrive, and the count must start almost at once.
    Wait(isCutOff ? 0.05 : 0.2);
    EXPECT_NE(display.displayText->text(), before);
    Wait(1.5);
    EXPECT_EQ(display.displayText->text(), isCutOff ? "3.000" : "2.000");
  }
}

TEST_F(ProfileWidgetsTest, OnlyABetterWinBecomesTheBestScore) {
  using Type = BestScorePanel::BestScoreType;
  auto& panel = Hidden<BestScorePanel>();
  panel.scoreText = root.Add<Text>();
  panel.canvasGroup = root.Add<CanvasGroup>();
  panel.node().SetActive(true);
  const auto seen = [&] { return panel.canvasGroup->alpha > 0 ? panel.scoreText->text() : ""; };
  const auto play = [&](int64_t win, float multiplier) {
    Raise(GameStateChangedEvent{.IsRunning = true});
    EXPECT_EQ(seen(), "");
    // The win is reported before the game stops, and the panel is read only after both.
    Raise(FinishEvent{.WinAmount = win, .EarnedMultiplier = multiplier});
    Raise(GameStateChangedEvent{.IsRunning = false});
    return seen();
  };
  EXPECT_EQ(play(0, 3), "");
  EXPECT_EQ(play(1234567, 3), "1.234.567");
  // A higher multiplier with a smaller win changes nothing while the panel goes by the amount.
  EXPECT_EQ(play(150, 9), "1.234.567");
  EXPECT_EQ(account->BestScore(), 1234567);

  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::BestScore, .Value = 0.0f});
  panel.type = Type::Multiplier;
  // 2.456 is rounded to two places, the lower 1.5 leaves the best in place, and 3.0 is shown
  // without decimals.
  for (const auto& [multiplier, text] : {std::pair{2.456f, "x2.46"}, {1.5f, "x2.46"}, {3.0f, "x3"}})
    EXPECT_EQ(play(1, multiplier), text);
  EXPECT_EQ(play(0, 50), "x3") << "lost";
}

}  // namespace
}  // namespace gems

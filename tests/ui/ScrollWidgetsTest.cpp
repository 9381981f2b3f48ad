/*
 * Plays touches into scroll widgets and checks where their content comes to rest and what they
 * report. ScrollWidgetsTest supplies the engine, a clock of 0.01 s frames, a drag that ends
 * without a fling and a window of fixed size; PagesTest and PickerTest build on it and collect the
 * reported indices in a string. Positions have y pointing up, so dragging upwards brings later
 * rows into view. Most checks wait first, because the widgets move over several frames and a
 * reading taken too early sees them on their way.
 */
#include <gtest/gtest.h>

#include "foundation/components/ServiceManager.h"
#include "platform/app/Engine.h"
#include "platform/base/Log.h"
#include "ui/feedback/IFeedbackProvider.h"
#include "ui/widgets/PinnedRowListView.h"
#include "ui/widgets/ProgrammaticOnlyScrollRect.h"
#include "ui/widgets/ScrollController.h"
#include "ui/widgets/ScrollPagingPreview.h"
#include "ui/widgets/SliderEventRelay.h"
#include "ui/widgets/SnappyScrollPicker.h"
#include "ui/widgets/StickyUserRow.h"

namespace gems {
namespace {

struct ScrollWidgetsTest : testing::Test {
  Engine engine{{}};
  Node& root = engine.scene.root();

  void Wait(double seconds) {
    // Stopping at 0.001 instead of 0 absorbs rounding errors, so that 0.3 s is 30 frames and not
    // sometimes 31. The timings below lie close enough to the animations to need this.
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
  // Held still at the end, so that nothing is flung.
  void Drag(Vec2 from, Vec2 by) {
    engine.touch.Down(0, from);
    for (int i = 1; i <= 10; ++i) {
      engine.touch.Move(0, from + by * (static_cast<float>(i) / 10));
      Wait(0.01);
    }
    Wait(0.3);
    engine.touch.Up(0, from + by);
  }
  // A window of 1080 x 600 onto its content, the widget on the same node.
  template <typename View = ScrollView>
  Node& Window(const Place& content) {
    const BuildScope scope;
    Node& window = root.AddChild("Window", Place::Center({}, {1080, 600}));
    window.Add<View>().content = window.AddChild("Content", content);
    return window;
  }
};

// --- Pages

struct PagesTest : ScrollWidgetsTest {
  // Four pages of the window's width, 4 * 1080 = 4320. That leaves three steps between the first
  // and the last, hence the factor 3 in At().
  Node& window = Window<ScrollPaging>(Place::Left({}, {4320, 600}));
  ScrollPaging& pages = *window.Get<ScrollPaging>();
  std::string told;

  PagesTest() {
    pages.horizontal = true, pages.vertical = pages.inertia = false;
    pages.onPageChanged.Add(pages, [this](int page, int count) {
      told += std::to_string(page) + "/" + std::to_string(count) + " ";
    });
  }
  std::string Told() {
    // Long enough for a turn to finish, so At() can be read right after this.
    Wait(0.6);
    return std::exchange(told, {});
  }
  float At() const { return pages.NormalizedPosition().x * 3; }
};

TEST_F(PagesTest, ASwipeTurnsOnePageAndASmallerOneNone) {
  pages.Setup(4);
  EXPECT_EQ(Told(), "-1/4 0/4 ");
  // A swipe has to go beyond a quarter of the window, 1080 / 4 = 270: at 270 the page stays, at
  // 271 it turns. Even 900 turns one page, and at the first page a swipe back does nothing. Each
  // row starts from the page the row before ended on.
  const struct {
    float way;
    const char* told;
    float page;
  } kSwipes[] = {{-270, "", 0},    {-271, "1/4 ", 1}, {-900, "2/4 ", 2},
                 {400, "1/4 ", 1}, {300, "0/4 ", 0},  {300, "", 0}};
  for (const auto& swipe : kSwipes) {
    Drag({swipe.way > 0 ? -500.0f : 500.0f, 0}, {swipe.way, 0});
    EXPECT_EQ(Told(), swipe.told) << swipe.way;
    EXPECT_NEAR(At(), swipe.page, 1e-3f) << swipe.way;
  }
  // Next goes round at both ends, from 0 to 3 and back, while ChangeCurrentPage holds a number
  // that is too high at the last page.
  pages.Next(-1);
  EXPECT_EQ(Told(), "3/4 ");
  pages.Next(1);
  EXPECT_EQ(Told(), "0/4 ");
  pages.ChangeCurrentPage(9);
  EXPECT_EQ(Told(), "3/4 ");

  // It begins anew when its screen is opened again.
  window.SetActive(false);
  std::string log;
  SetLogListener([&](LogLevel, std::string_view text) { log = text; });
  pages.ChangeCurrentPage(1);
  SetLogListener({});
  EXPECT_EQ(log, "ScrollPaging is not enabled !");
  window.SetActive(true);
  EXPECT_EQ(Told(), "0/4 ");
  EXPECT_EQ(At(), 0);

  pages.ChangeCurrentPage(2);
  Told();
  pages.content->SetSize({2160, 600});
  EXPECT_EQ(Told(), "") << "the page keeps its place in content of another size";
  EXPECT_NEAR(At(), 2, 1e-3f);
  // Page 2 no longer exists among two. The new count is told with the old page first, 2/2, and
  // then with the last page that is left, 1/2. With no pages at all the index ends at 0, whatever
  // is asked for.
  pages.Setup(2);
  pages.content->SetSize({2161, 600});
  EXPECT_EQ(Told(), "2/2 1/2 ");
  pages.Setup(0);
  pages.ChangeCurrentPage(3);
  EXPECT_EQ(Told(), "1/0 0/0 ");
}

TEST_F(PagesTest, DotsAndArrowsShowThePageAndLeadToOthers) {
  auto& dots = AddPageDots(root, Place::Bottom({}, {1000, 110}), pages);
  dots.leftBtn = root.AddChild("Left");
  dots.rightBtn = root.AddChild("Right");
  const auto seen = [&] {
    Wait(0.6);
    std::string text = dots.leftBtn->active() ? "<" : "";
    for (const auto* dot : dots.itemParent->GetAllInChildren<PreviewItem>())
      text += dot->selected->active() && !dot->deselected->active() ? 'O' : '.';
    return text + (dots.rightBtn->active() ? ">" : "");
  };
  pages.Setup(12);
  EXPECT_EQ(seen(), "O...........>");
  dots.itemParent->GetAllInChildren<Button>()[10]->Click();
  EXPECT_EQ(seen(), "<..........O.>");
  dots.ChangePageButtonClick(1);
  EXPECT_EQ(seen(), "<...........O");
  dots.ChangePageButtonClick(1);
  EXPECT_EQ(seen(), "<...........O");

  dots.canChangePageOnExtremities = true;
  pages.Setup(3);
  pages.ChangeCurrentPage(2);
  dots.ChangePageButtonClick(1);
  EXPECT_EQ(seen(), "<O..>");
  // Together with the 0.6 s in seen() this is 3.9 s after the player's click, and the automatic
  // turn still holds back. The next call comes another 0.6 s later and turns the page.
  Wait(3.3);
  dots.ChangePageAnim();
  EXPECT_EQ(seen(), "<O..>") << "the player has just turned a page";
  dots.ChangePageAnim();
  EXPECT_EQ(seen(), "<.O.>");
}

// --- Other scroll views

TEST_F(ScrollWidgetsTest, ARoadReturnsToWhereItWasDraggedFrom) {
  Node& window = Window(Place::Top({}, {1080, 3000}));
  auto& controller = window.Add<ScrollController>();
  Node& road = *controller.scrollRect->content;
  road.SetAnchoredY(500);
  Drag({}, {0, 200});
  EXPECT_NEAR(road.anchoredPosition().y, 700, 25);
  EXPECT_FALSE(controller.scrollRect->enabled());
  Drag({}, {0, 200});
  Wait(0.2);
  EXPECT_FALSE(controller.IsScrolling()) << "on its way back it can't be held up";
  EXPECT_EQ(road.anchoredPosition().y, 500);
  EXPECT_TRUE(controller.scrollRect->enabled());

  // With this interval the road rests where it was let go, and 0.9 s later it hasn't moved.
  // ResetToStart doesn't wait for the interval to end and is done within 0.52 s.
  controller.interval = 1s;
  Drag({}, {0, 200});
  const float left = road.anchoredPosition().y;
  Wait(0.9);
  EXPECT_NEAR(road.anchoredPosition().y, left, 0.1f);
  Tween way = controller.ResetToStart();
  Wait(0.52);
  EXPECT_FALSE(way.active());
  EXPECT_EQ(road.anchoredPosition().y, 500);
}

// A game takes the road on under the finger, and switches the view off for that long.
TEST_F(ScrollWidgetsTest, ADragDuringAJumpLeavesTheRoadAlone) {
  Node& window = Window(Place::Top({}, {1080, 3000}));
  auto& controller = window.Add<ScrollController>();
  Node& road = *controller.scrollRect->content;
  // The finger goes down once while the view is still on, so that a drag is under way when it is
  // switched off, and once after it has been switched off. In both cases neither the later
  // movement nor the release may pull the road away from 720.
  for (const bool startsBefore : {true, false}) {
    road.SetAnchoredY(500);
    if (!startsBefore) controller.scrollRect->SetEnabled(false);
    engine.touch.Down(0, {});
    engine.touch.Move(0, {0, 100});
    Wait(0.1);
    controller.scrollRect->SetEnabled(false);
    if (controller.IsScrolling()) controller.ResetToStart();
    Wait(0.6);
    EXPECT_EQ(road.anchoredPosition().y, 500);
    // The way back switches the view on again when it ends, so it has to be switched off once more
    // before the jump.
    controller.scrollRect->SetEnabled(false);
    Tween::MoveY(road, 720, 0.2s);
    engine.touch.Move(0, {0, 200});
    Wait(0.1);
    engine.touch.Up(0, {0, 200});
    Wait(1);
    EXPECT_EQ(road.anchoredPosition().y, 720) << startsBefore;
    EXPECT_FALSE(controller.scrollRect->enabled());
    controller.scrollRect->SetEnabled(true);
  }
}

TEST_F(ScrollWidgetsTest, SomeViewsAreMovedByCodeAlone) {
  auto& view = *Window<ProgrammaticOnlyScrollRect>(Place::Top({}, {1080, 3000})).Get<ScrollView>();
  Drag({}, {0, 200});
  engine.touch.Wheel({}, {0, -1});
  Wait(0.3);
  EXPECT_EQ(view.NormalizedPosition().y, 1);
}

TEST_F(ScrollWidgetsTest, ThePlayersRowIsPinnedWhereItLeft) {
  Node& window = Window(Place::Top({}, {1080, 0}));
  // Inactive until the template, both pins and the offset are in place, so that the list doesn't
  // become active without them.
  window.SetActive(false);
  auto& list = window.Add<PinnedRowListView>();
  list.rowTemplate = list.scroll->content->Build("Row", [](Node& row) {
    row.SetPlace(Place::Top({}, {1080, 120}));
  });
  list.pinnedTopRow = root.AddChild("Top");
  list.pinnedBottomRow = root.AddChild("Bottom");
  list.pinnedTopRow->SetActive(false);
  list.pinnedBottomRow->SetActive(false);
  list.bottomOffset = 100;
  window.SetActive(true);
  const auto pin = [&] {
    Wait(0.01);
    return std::string(list.pinnedTopRow->active() ? "T" : "") + (list.pinnedBottomRow->active() ? "B" : "");
  };
  // Of the own row, as seen from the middle of the window.
  const auto scrollTo = [&](float center) {
    // Row 50 has its middle at -120 * 50 - 60 = -6060 in the content, and the window's upper edge
    // is at 300. For a center of 240 the content goes to 240 + 6060 - 300 = 6000. The row's upper
    // edge is then at 300, just inside; at 241 it is pinned to the top. For -260 that edge is at
    // -200, which is bottomOffset above the lower edge of -300, and at -261 the row is pinned to
    // the bottom.
    const float middle = -120 * static_cast<float>(list.userDataIndex) - 60;
    list.scroll->content->SetAnchoredY(center - middle - 300);
  };
  list.userDataIndex = 50;
  list.Setup(100);
  EXPECT_EQ(pin(), "B");
  for (const auto& [center, pinned] :
       {std::pair{240.0f, ""}, {241, "T"}, {3000, "T"}, {-260, ""}, {-261, "B"}, {-3000, "B"}}) {
    scrollTo(center);
    EXPECT_EQ(pin(), pinned) << center;
  }
  list.userDataIndex = -1;
  EXPECT_EQ(pin(), "T") << "not listed";
  list.Setup(0);
  EXPECT_EQ(pin(), "");

  list.order = RecyclingList::Order::FromBottom;
  list.userDataIndex = 50;
  list.Setup(100);
  EXPECT_EQ(pin(), "T");
}

TEST_F(ScrollWidgetsTest, ACopyOfThePlayersRowFadesInAtTheLowerEdge) {
  Node& window = Window(Place::Top({}, {1080, 2000}));
  window.SetActive(false);
  auto& sticky = window.Add<StickyUserRow>();
  sticky.userRow = sticky.scrollRect->content->AddChild("Own", Place::Top({0, -1000}, {1080, 100}));
  sticky.pinnedRow = window.AddChild("Copy", Place::Bottom({}, {1080, 100}));
  window.SetActive(true);
  const auto alpha = [&] {
    // -1 stands for a copy that is switched off, which an alpha of 0 could not be told from.
    return sticky.pinnedRow->active() ? sticky.pinnedRow->Get<CanvasGroup>()->alpha : -1;
  };
  EXPECT_EQ(alpha(), -1);
  Wait(0.07);
  const float half = alpha();
  EXPECT_NEAR(half, 0.5f, 0.1f);
  sticky.ScrollToUserBottom(50);
  // The window's lower edge is at -300, so a margin of 50 puts the row's lower edge at -250. The
  // copy is no longer needed and fades out from the alpha it had reached.
  EXPECT_EQ(sticky.userRow->RectIn(window).min.y, -250);
  Wait(0.03);
  EXPECT_LT(alpha(), half);
  EXPECT_GT(alpha(), 0);
  Wait(0.2);
  EXPECT_EQ(alpha(), -1);
  // The content moves by 2000 - 600 = 1400, and the row, 1000 below the content's top, is now
  // above the window. The copy belongs to the lower edge alone and stays off.
  sticky.scrollRect->SetNormalizedY(0);  // it has left at the top
  Wait(0.2);
  EXPECT_EQ(alpha(), -1);
}

TEST_F(ScrollWidgetsTest, ASliderSaysWhenItsHandleIsReleased) {
  Node& node = root.AddChild("Handle");
  node.Add<TouchArea>();
  int released = 0;
  node.Add<SliderEventRelay>().onHandleReleased = [&] { ++released; };
  Drag({}, {100, 0});
  EXPECT_EQ(released, 1);
}

// --- The picker

struct TickCounter : IFeedbackProvider {
  int ticks = 0;
  IFeedbackProvider& Feed(Feedback, Variation) override { return *this; }
  IFeedbackProvider& Feed(const AudioClip*, Playback) override { return *this; }
  IFeedbackProvider& Feed(HapticPreset preset) override {
    // One soft impact is one tick of the picker. The other calls do nothing but return the
    // provider, as their signature asks.
    ticks += preset == HapticPreset::SoftImpact;
    return *this;
  }
  IFeedbackProvider& FeedBackgroundMusic(const AudioClip*) override { return *this; }
  IFeedbackProvider& Stop(Feedback) override { return *this; }
  IFeedbackProvider& Stop(const AudioClip*) override { return *this; }
  IFeedbackProvider& StopAll() override { return *this; }
};

struct PickerTest : ScrollWidgetsTest {
  TickCounter feedback;
  SnappyScrollPicker& picker = AddPicker(root, Place::Center({}, {300, 300}));
  std::string told;

  PickerTest() {
    ServiceManager::Register<IFeedbackProvider>(feedback);
    picker.onSelectedIndexChanged.Add(picker, [this](int index) { told += std::to_string(index) + " "; });
  }
  // What can be seen, from top to bottom.
  std::string Seen() {
    std::vector<SnappyScrollPickerItem*> rows = picker.node().GetAllInChildren<SnappyScrollPickerItem>();
    const auto y = [&](auto* row) { return -row->node().RectIn(picker.node()).center().y; };
    std::ranges::sort(rows, {}, y);
    std::string seen;
    for (auto* row : rows) {
      // Near enough to the middle to take in the selected row and one neighbor on either side, so
      // three letters are read and the second is the selected one.
      if (std::abs(y(row)) < 120) seen += row->label->text();
    }
    return seen;
  }
  std::string Told() { return std::exchange(told, {}); }
};

TEST_F(PickerTest, ComesToRestWithOneTextInTheMiddleHoweverFarItTurns) {
  picker.Setup({"a", "b", "c", "d", "e"});
  Wait(0.1);
  EXPECT_EQ(picker.SelectedItem(), "c");
  EXPECT_EQ(Seen(), "bcd");
  EXPECT_EQ(feedback.ticks, 0);

  Drag({}, {0, 130});
  EXPECT_EQ(Told(), "") << "not before it rests";
  Wait(0.3);
  EXPECT_EQ(Told(), "3 ");
  EXPECT_EQ(Seen(), "cde");
  EXPECT_EQ(feedback.ticks, 1);
  Drag({}, {0, 40});
  Wait(0.3);
  EXPECT_EQ(Told() + Seen(), "cde");
  EXPECT_EQ(feedback.ticks, 1);

  // Far more than the list is long, one way and the other.
  for (float way : {100.0f, -100.0f}) {
    for (int i = 0; i < 23; ++i) {
      Drag({0, -way / 2}, {0, way});
      Wait(0.2);
    }
    EXPECT_EQ(Seen(), way > 0 ? "abc" : "cde");
  }
  EXPECT_EQ(feedback.ticks, 1 + 2 * 23);
}

TEST_F(PickerTest, AFlingIsStoppedForTheBet) {
  picker.Setup({"a", "b", "c", "d"}, 9);
  EXPECT_EQ(picker.SelectedItem(), "d");
  engine.touch.Down(0, {});
  for (int i = 1; i <= 5; ++i) {
    engine.touch.Move(0, {0, 40.0f * static_cast<float>(i)});
    Wait(0.01);
  }
  // Released without the pause that Drag makes, so the rows go on turning. StopAndSnap has to
  // settle them at once: the middle row is the selected one, and the next 2 s change nothing.
  engine.touch.Up(0, {0, 200});
  Wait(0.1);
  EXPECT_EQ(Told(), "");
  picker.StopAndSnap();
  const std::string seen = Seen();
  EXPECT_EQ(seen.substr(1, 1), picker.SelectedItem());
  EXPECT_NE(picker.SelectedItem(), "d");
  Told();
  Wait(2);
  EXPECT_EQ(Told() + Seen(), seen);

  // Filled anew while it turns.
  engine.touch.Down(0, {});
  engine.touch.Move(0, {0, 90});
  Wait(0.01);
  engine.touch.Up(0, {0, 90});
  const int ticks = feedback.ticks;
  // New texts end the turn without a tick or a report. An index of -2 is held at the first text,
  // and with fewer texts than visible rows they repeat: yxy around x, and zzz for a single one.
  picker.Setup({"x", "y"}, -2);
  Wait(2);
  EXPECT_EQ(picker.SelectedItem() + Seen(), "xyxy");
  EXPECT_EQ(feedback.ticks, ticks);
  picker.Setup({"z"});
  Wait(0.1);
  EXPECT_EQ(picker.SelectedItem() + Seen(), "zzzz");
  EXPECT_EQ(Told(), "");
  picker.Setup({});
  Wait(0.1);
  EXPECT_EQ(picker.SelectedItem() + Seen() + Told(), "0 ");
}

}  // namespace
}  // namespace gems

/*
 * Checks where tooltips stand, how long they last and what ends them, in a whole engine that runs
 * in simulated time. Tests create targets under the scene root, ask TooltipManager for a tooltip
 * and read the result back from the node tree, where a tooltip hangs below its target. Since a
 * message that is still on show is refused a second time, tests that repeat one have to let the
 * earlier tooltip end first.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/HitTest.h"
#include "ui/tooltips/TooltipManager.h"

namespace gems {
namespace {

using Placement = Tooltip::Placement;

struct TooltipTest : testing::Test {
  Engine engine{{}};
  Node& root = engine.scene.root();

  void Wait(double seconds) {
    // The small remainder keeps rounding from adding a frame.
    for (; seconds > 1e-6; seconds -= 0.02) engine.Frame(0.02);
  }
  Node& Target(Vec2 at) {
    Node& target = root.AddChild("Target", Place::Center(at, {100, 50}));
    target.Add<TouchArea>();
    return target;
  }
  void Show(std::string message, Node& target, Seconds time = 1s) {
    TooltipManager::ShowTooltip({.Message = std::move(message), .Target = target, .ShowTime = time});
  }
  // Reads the tree, not the manager, so a tooltip on its way out is listed until its node is gone.
  std::vector<std::string> Shown() const {
    std::vector<std::string> texts;
    for (auto* tooltip : root.GetAllInChildren<Tooltip>()) texts.push_back(tooltip->messageText->text());
    return texts;
  }
};

TEST_F(TooltipTest, StandsWhereThereIsRoomAndPointsAtItsTarget) {
  struct Row {
    Vec2 target;
    Placement wanted;
    // In the first row the target is at x 500, so the box stands at 230 and 100 higher. The arrow
    // is 207 right of the box's middle and 62 below it, at 437 and 38, between the box and the
    // target's upper left corner.
    Vec2 box, arrow;  // from the target's middle, from the box's middle
    float angle;
  };
  for (const Row& row :
       {Row{{500, 0}, Placement::Right, {-270, 100}, {207, -62}, -135},
        {{0, 0}, Placement::BottomRight, {270, -100}, {-207, 62}, 40},
        {{0, 920}, Placement::Top, {0, -100}, {0, 62}, 0},
        {{330, 0}, Placement::Top, {-270, 100}, {207, -62}, -135},  // its right edge would touch the screen's
        {{-330, 0}, Placement::Top, {0, 100}, {0, -62}, 180},       // its left one may
        {{0, 2000}, Placement::Top, {0, 100}, {0, -62}, 180}}) {    // nowhere: as wanted
    Node& target = Target(row.target);
    TooltipManager::ShowTooltip({.Message = "?", .Target = target, .Placement = row.wanted, .Offset = 10});
    const auto& tooltip = *target.GetInChildren<Tooltip>();
    const Vec2 box = tooltip.boxRect->LocalPosition(), arrow = tooltip.arrow->anchoredPosition();
    // One tolerance covers both distances together.
    EXPECT_LT(Distance(box, row.box) + Distance(arrow, row.arrow), 0.01f) << box.x << ", " << box.y;
    EXPECT_EQ(tooltip.arrow->rotation().z, row.angle);
    target.Destroy();
    // Every row shows the same "?", which would be refused while the last one is still there.
    Wait(0.04);
  }
}

TEST_F(TooltipTest, AMessageIsShownOnceAtATime) {
  Node &one = Target({0, 300}), &two = Target({0, -300});
  Show("Soon", one);
  // Refused although the target is another one: the text alone decides.
  Show("Soon", two);
  Show("Later", two);
  EXPECT_EQ(Shown(), (std::vector<std::string>{"Soon", "Later"}));
  // Outlasts the show time of 1 s and the way out.
  Wait(1.3);
  EXPECT_EQ(Shown(), std::vector<std::string>{});
  Show("Soon", two);
  EXPECT_EQ(Shown(), std::vector<std::string>{"Soon"});
}

TEST_F(TooltipTest, OneThatLiesOverTheGameGoesWithTheNextTouch) {
  Node& target = Target({});
  for (const bool endsWithTouch : {true, false}) {
    TooltipManager::ShowTooltip({.Message = "Here", .Target = target, .EndsWithTouch = endsWithTouch});
    Wait(0.5);
    // Far from the target in the middle, so it is a touch anywhere that ends the tooltip.
    engine.touch.Down(0, {300, 700});
    engine.touch.Up(0, {300, 700});
    Wait(0.3);
    EXPECT_EQ(Shown().empty(), endsWithTouch);
  }
}

TEST_F(TooltipTest, MakesRoomForATutorial) {
  // Three seconds, so that the event and not the clock must have ended it after 0.8 s.
  Show("Undo the last spin!", Target({}), 3s);
  Wait(0.5);
  Raise(TutorialStartedEvent{});
  Wait(0.3);
  EXPECT_TRUE(Shown().empty());
}

TEST_F(TooltipTest, LiesOverTheScreenOfItsTargetAndLetsTouchesThrough) {
  Node& popup = root.AddChild("Popup", Stretch{});
  popup.Add<Canvas>("Popup", 3);
  Node& target = popup.AddChild("Target", Place::Center({}, {100, 50}));
  Node& behind = popup.AddChild("Behind", Place::Center({0, 90}, {400, 100}));
  behind.Add<TouchArea>();
  Show("Here", target);
  // The search starts at the target, below the popup's own canvas, and so finds the tooltip's. It
  // takes the popup's layer and one order more: 3 becomes 4.
  const auto& canvas = *target.GetInChildren<Canvas>();
  EXPECT_EQ(canvas.layer(), "Popup");
  EXPECT_EQ(canvas.order, 4);
  EXPECT_EQ(HitTest({0, 90}), &behind);
}

TEST_F(TooltipTest, HoweverItEndsItsMessageCanBeShownAgain) {
  Node& gone = Target({});
  Show("Ends with its target", gone);
  // The tooltip goes down with its target before its time is up, and its message must still become
  // free.
  gone.Destroy();
  Wait(0.04);
  Node& target = Target({});
  Show("Ends with its target", target);
  EXPECT_EQ(Shown().size(), 1u);

  // More than there are: the oldest make room.
  for (int i = 0; i < 22; ++i) Show(std::to_string(i), target, 2s);
  Wait(0.04);
  EXPECT_EQ(Shown().size(), 20u);
  Show("0", target, 2s);
  Show("21", target, 2s);
  EXPECT_EQ(std::ranges::count(Shown(), "0"), 1);
  EXPECT_EQ(std::ranges::count(Shown(), "21"), 1);
  Wait(3);
  EXPECT_TRUE(Shown().empty());
  // All messages have run out by now and are free again. The limit of 20 holds at once, without a
  // frame in between.
  for (int i = 0; i < 22; ++i) Show(std::to_string(i), target);
  EXPECT_EQ(Shown().size(), 20u);
}

}  // namespace
}  // namespace gems

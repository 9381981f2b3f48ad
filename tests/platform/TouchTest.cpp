/*
 * Plays fingers on a small scene and compares what its components hear. Down, Move and Up go into
 * the engine's TouchInput; handlers append the node's name and the event to one shared string,
 * which Story takes out and empties, so that each check covers what happened since the last one.
 * Presses and drags find their handlers separately: a touch on the icon, which has none, presses
 * the button and drags the sheet.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/base/Log.h"
#include "platform/canvas/Graphic.h"

namespace gems {
namespace {

std::string story;

// Tells all that it hears of touches.
struct Hearer : Component, ITouchPress, ITouchClick, ITouchDrag {
  void Tell(const char* what) { story += node().name + "." + what + " "; }
  void OnTouchDown(const Touch&) override { Tell("down"); }
  void OnTouchUp(const Touch&) override { Tell("up"); }
  void OnTouchClick(const Touch&) override { Tell("click"); }
  void OnDragBegin(const Touch&) override { Tell("begin"); }
  void OnDrag(const Touch&) override { Tell("drag"); }
  void OnDragEnd(const Touch&) override { Tell("end"); }
};
struct Presser : Component, ITouchPress, ITouchClick {
  void Tell(const char* what) { story += node().name + "." + what + " "; }
  void OnTouchDown(const Touch&) override { Tell("down"); }
  void OnTouchUp(const Touch&) override { Tell("up"); }
  void OnTouchClick(const Touch&) override { Tell("click"); }
};
struct Dragger : Component, ITouchDrag {
  void Tell(const char* what) { story += node().name + "." + what + " "; }
  void OnDragBegin(const Touch&) override { Tell("begin"); }
  void OnDrag(const Touch&) override { Tell("drag"); }
  void OnDragEnd(const Touch&) override { Tell("end"); }
};

// A button with an icon, 200 x 100 around the centre, on a sheet that can be dragged.
struct TouchTest : testing::Test {
  // Stands first because touch, sheet and button are references into it, and members are
  // initialised in this order.
  Engine engine{{}};
  TouchInput& touch = engine.touch;
  Node& sheet = engine.scene.root().AddChild("sheet", Place::Center({}, {1000, 1000}));
  Node& button = sheet.AddChild("button", Place::Center({}, {200, 100}));

  TouchTest() {
    sheet.Add<TouchArea>();
    sheet.Add<Dragger>();
    button.Add<TouchArea>();
    button.Add<Presser>();
    button.AddChild("icon", Place::Center({}, {50, 50})).Add<TouchArea>();
    story.clear();
  }
  std::string Story() { return std::exchange(story, {}); }
};

TEST_F(TouchTest, ATouchIsAClickUnlessItLeavesOrBecomesADrag) {
  // The button reaches 50 units up and down, the sheet 500. Moving 15 units still clicks. Moving
  // 40 ends on the button too, but by then the sheet has taken the finger for a drag, so the
  // button hears up without a click. At 300 there is only the sheet, which hears no presses; at
  // 900 nothing is hit, and letting go over the button changes nothing.
  struct {
    const char* what;
    Vec2 from, to;
    const char* heard;
  } const cases[] = {
      {"a trembling finger, from the icon to the button",
       {10, 0},
       {10, 15},
       "button.down button.up button.click "},
      {"a drag that ends where it began",
       {0, 0},
       {0, 40},
       "button.down button.up sheet.begin sheet.drag sheet.end "},
      {"beside the button", {0, 300}, {0, 300}, ""},
      {"beside the sheet", {0, 900}, {0, 0}, ""},
  };
  for (const auto& row : cases) {
    touch.Down(0, row.from);
    touch.Up(0, row.to);
    EXPECT_EQ(Story(), row.heard) << row.what;
  }
  sheet.Get<Dragger>()->SetEnabled(false);  // nobody takes the drag: letting go elsewhere is no click
  touch.Down(0, {});
  touch.Move(0, {0, 200});
  touch.Up(0, {0, 200});
  EXPECT_EQ(Story(), "button.down button.up ");
  touch.Down(0, {});
  touch.Move(0, {0, 200});
  touch.Up(0, {});
  EXPECT_EQ(Story(), "button.down button.up button.click ") << "and coming back to it is one";
}

TEST_F(TouchTest, AFingerLetsGoOfWhatIsSwitchedOffUnderIt) {
  touch.Down(0, {});
  Story();
  button.SetActive(false);
  engine.Frame(0.016);
  EXPECT_EQ(Story(), "button.up ");
  button.SetActive(true);
  touch.Up(0, {});
  EXPECT_EQ(Story(), "") << "it came back, but the finger had gone";

  touch.Down(0, {300, 0});
  touch.Move(0, {400, 0});
  Story();
  sheet.SetActive(false);
  // No frame runs in between here, so the sheet must get its end without the help of one.
  touch.Up(0, {400, 0});
  EXPECT_EQ(Story(), "sheet.end ");

  sheet.SetActive(true);
  touch.Down(0, {});
  sheet.Destroy();
  // The button went with the sheet while the finger still held it, so the calls below have to
  // notice that and tell nobody.
  touch.Move(0, {0, 100});
  touch.Up(0, {});
  EXPECT_EQ(Story(), "button.down ");
}

TEST_F(TouchTest, ADimKeepsTouchesFromWhatIsBehindAndIsNamedAsTheObstacle) {
  EXPECT_TRUE(touch.TapTargetOf(*button.Child("icon")).reached);
  Node& dim = engine.scene.root().AddChild("dim", Stretch{});
  // The dim is added after the sheet and lies above it. It has an area but no handlers, and that
  // is enough to swallow the tap.
  dim.Add<TouchArea>();
  const TapTarget target = touch.TapTargetOf(button);
  EXPECT_FALSE(target.reached);
  EXPECT_EQ(target.control, &button);
  EXPECT_EQ(target.hit, &dim);
  touch.Down(0, {});
  touch.Up(0, {});
  EXPECT_EQ(Story(), "");
}

TEST_F(TouchTest, FingersDoNotDisturbEachOther) {
  Node& other = sheet.AddChild("other", Place::Center({0, 300}, {200, 100}));
  other.Add<TouchArea>();
  other.Add<Presser>();
  touch.Down(0, {});
  touch.Down(1, {0, 300});
  touch.Down(2, {20, 0});  // a second finger on the same button
  touch.Up(2, {20, 0});
  touch.Up(0, {});
  touch.Up(1, {0, 300});
  EXPECT_EQ(Story(), "button.down other.down button.up button.click other.up other.click ");

  touch.Down(0, {0, -300});
  touch.Move(0, {0, -200});
  touch.Down(1, {});
  // Moving 100 units takes the press from the button, so it hears up and no click, but no second
  // sheet.begin follows while finger 0 holds the drag.
  touch.Move(1, {0, 100});  // the sheet already follows the first finger
  touch.Up(1, {});
  EXPECT_EQ(Story(), "sheet.begin sheet.drag button.down button.up ");
  touch.CancelAll();
  EXPECT_EQ(Story(), "sheet.end ");
  touch.Up(0, {});
  EXPECT_EQ(Story(), "");
}

TEST_F(TouchTest, AllComponentsOfTheNodeHearItEvenWhenOneFailsOrLeaves) {
  struct Failing : Component, ITouchClick {
    void OnTouchClick(const Touch&) override { throw std::runtime_error("no"); }
  };
  struct OnlyOnce : Component, ITouchClick {
    void OnTouchClick(const Touch&) override {
      story += "once ";
      // Leaves the node in the middle of the round of calls. Hearer, added after it, must still be
      // reached.
      node().Remove(*this);
    }
  };
  button.Add<Failing>();
  button.Add<OnlyOnce>();
  button.Add<Hearer>();
  std::string log;
  SetLogListener([&](LogLevel, std::string_view text) { log += text; });
  touch.Down(0, {});
  touch.Up(0, {});
  // The listener writes to a local of this test, so it has to go before that local does.
  SetLogListener({});
  EXPECT_NE(log.find("Failing::OnTouchClick: no"), std::string::npos) << log;
  EXPECT_EQ(Story(), "button.down button.down button.up button.up button.click once button.click ");
}

}  // namespace
}  // namespace gems

/*
 * Runs a whole engine in simulated time and measures what the themed texts and buttons look like
 * after it. Each test builds its widgets under one stretched screen node, lets frames pass through
 * Wait so that layout and motion catch up, and then compares sizes, positions or colours. Nothing
 * here advances the engine except Wait, so an expectation sees the state of the last frame that
 * ran.
 */
#include <gtest/gtest.h>

#include "demo/DemoScreen.h"
#include "platform/app/Engine.h"

namespace gems {
namespace {

struct ThemeTest : testing::Test {
  Engine engine{{}};
  Node& screen = engine.scene.root().AddChild("Screen", Stretch{});

  void Wait(double seconds) {
    // Stops at a thousandth rather than at zero, because the rounding left over from repeated
    // subtraction could otherwise add a frame. Wait(0) runs none.
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
  // A line may be higher than its place, but no wider.
  static bool Fits(const Text& text) {
    const Vec2 room = text.node().Size(), size = text.Layout().size();
    // Half a unit of slack absorbs rounding. Height counts only for texts that wrap.
    return size.x <= room.x + 0.5f && (!text.style.wrap || size.y <= room.y + 0.5f);
  }
  Vec2 MiddleOf(const Component& component) {
    return component.node().ToCanvas() * component.node().LocalRect().center();
  }
};

TEST_F(ThemeTest, AmountsAndTheirGemStayInsideTheirPlace) {
  const struct {
    int64_t amount;
    float room;
    // The same ten digits must shrink in a room of 300 and keep their full size in one of 600.
    bool shrinks;
  } kCases[] = {
      {500, 300, false}, {9'999'999'999, 300, true}, {9'999'999'999, 600, false}, {INT64_MAX, 300, true}};
  for (const auto& [amount, room, shrinks] : kCases) {
    AmountText& shown = GemAmount(screen, Place::Center({}, {room, 80}), amount);
    Wait(0.01);
    const Rect text = shown.text->node().RectIn(shown.node()), gem = shown.gem->RectIn(shown.node());
    // The room is centred on its node, so a width of 300 reaches from -150 to 150, plus the small
    // slack.
    EXPECT_GE(gem.min.x, -room / 2 - 1) << amount;
    EXPECT_LE(text.max.x, room / 2 + 2) << amount;
    EXPECT_GE(text.min.x, gem.max.x) << amount;
    EXPECT_TRUE(Fits(*shown.text)) << amount;
    EXPECT_EQ(shown.text->Layout().fontSize() < Type::Bet.size, shrinks) << amount;
  }
}

TEST_F(ThemeTest, AButtonSinksUnderTheFingerAndComesUpAgain) {
  int felt = 0;
  Theme::Get().onPressed.Add(screen, [&](Node&) { ++felt; });
  Button& button = Primary(screen, Place::Center({}, {500, 132}), "Play");
  Wait(0.01);
  const auto height = [&] { return MiddleOf(*LookOf(button).label).y; };
  const float rest = height();

  engine.touch.Down(0, {});
  Wait(0.1);
  const float down = height();
  // Canvas y grows upwards, so a sunken label has the smaller value.
  EXPECT_LT(down, rest - 5);
  engine.touch.Up(0, {});
  Wait(0.5);
  EXPECT_FLOAT_EQ(height(), rest);

  // A tap that is shorter than the way down still goes all the way.
  engine.touch.Down(0, {});
  // Two frames down and four after the release: the label must be at full depth although the
  // finger has already left.
  Wait(0.02);
  engine.touch.Up(0, {});
  Wait(0.04);
  EXPECT_NEAR(height(), down, 1);
  Wait(0.5);
  EXPECT_FLOAT_EQ(height(), rest);
  EXPECT_EQ(felt, 2);

  button.interactable = false;
  Wait(0.1);
  engine.touch.Down(0, {});
  engine.touch.Up(0, {});
  EXPECT_EQ(felt, 2);
}

TEST_F(ThemeTest, AButtonLooksLockedAtOnceOnlyWhereItsScreenHasJustOpened) {
  const struct {
    // Seconds from building to locking, then from locking to looking. A button locked before its
    // first frame is dim after 0.05 s; one locked later still has its old colour after 0.8 s and
    // is dim by 1.1 s.
    double lockedAfter, seen;
    bool looksLocked;
  } kCases[] = {{0, 0.05, true}, {0.2, 0.8, false}, {0.2, 1.1, true}};
  for (const auto& [lockedAfter, seen, looksLocked] : kCases) {
    Button& button = Plain(screen, Place::Center({}, {500, 132}), "Take");
    Wait(lockedAfter);
    button.interactable = false;
    Wait(seen);
    EXPECT_EQ(LookOf(button).label->paint.color == Corners(Moods::Lagoon.dim), looksLocked)
        << lockedAfter << " " << seen;
    button.node().Destroy();
  }
}

TEST_F(ThemeTest, ANewMoodReachesEverythingInItsRoomAndNothingElse) {
  Node& room = screen.AddChild("Room", Stretch{});
  room.Add<Room>(Moods::Plum);
  Text& inside = Label(room, {}, "x");
  // A tone of its own keeps this text out of the change of mood.
  Text& warm = Label(room, {}, "x", Type::Row.Toned(Tone::Warm));
  Text& outside = Label(screen, {}, "x");
  EXPECT_EQ(inside.paint.color, Corners(Moods::Plum.ink));

  room.Get<Room>()->ChangeMood(Moods::Felt);
  Wait(0.5);
  EXPECT_EQ(inside.paint.color, Corners(Moods::Felt.ink));
  EXPECT_EQ(warm.paint.color, Corners(Warm::Light));
  EXPECT_EQ(outside.paint.color, Corners(Moods::Lagoon.ink));
}

// The demonstration screen shows every block, so what fits there fits elsewhere.
TEST_F(ThemeTest, AllTextsOfTheDemonstrationFitOnPhonesAndTablets) {
  const struct {
    int width, height;
    float match;
  } kScreens[] = {{1080, 1920, 1}, {1080, 2400, 0}, {1536, 2048, 1}};
  for (const auto& [width, height, match] : kScreens) {
    engine.screen.Resize(width, height);
    engine.screen.SetMatch(match);
    Node& demo = screen.Build("Demo", BuildDemoScreen);
    for (const auto& page : DemoScreen::kPages) {
      Wait(0.3);
      for (const Text* text : demo.GetAllInChildren<Text>())
        EXPECT_TRUE(Fits(*text)) << page.title << ": " << text->text();
      // Only the title in a failure message relies on the screen showing its pages in the order of
      // kPages.
      demo.Get<DemoScreen>()->ShowNext();
    }
    demo.Destroy();
  }
}

}  // namespace
}  // namespace gems

/*
 * Exercises the helpers that work on scene nodes, texts, colours, screens and platform names.
 * Tests on nodes share a fixture with a clock at zero, a scheduler and an empty scene; they build
 * a small tree, call one helper and read the nodes back. The remaining tests pass plain values and
 * need no scene.
 */
#include "foundation/util/EngineUtils.h"

#include <gtest/gtest.h>

#include <regex>

#include "foundation/util/EnumerableUtils.h"
#include "foundation/util/PlatformUtils.h"
#include "foundation/util/StringUtils.h"
#include "platform/app/Clock.h"
#include "platform/canvas/Text.h"
#include "platform/objects/Scene.h"
#include "platform/tasks/Routine.h"
#include "platform/tasks/Scheduler.h"

namespace gems::EngineUtils {
namespace {

// Paints nothing; it is there to give a node a Graphic that can be listed and measured.
struct Tile : Graphic {
  void Draw(Painter&, const Rect&) override {}
};

struct SceneObjects : testing::Test {
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;
};

TEST_F(SceneObjects, RowsAreReusedAndTheRestIsHidden) {
  Node& row = scene.root().Build("Row", [](Node& node) { node.Add<Tile>(); });
  // The pattern row is hidden, yet the rows made from it are expected to show.
  row.SetActive(false);
  Node& list = scene.root().AddChild("List");
  std::vector<Ref<Tile>> total, active;
  int made = 0;
  const auto show = [&](int count) {
    // The callback runs for newly made rows, so the count stays at 3 when the third row is hidden
    // and later shown again.
    CreateObjects(count, &row, list, total, active, [&](Node&) { ++made; });
  };

  show(3);
  EXPECT_EQ(active.size(), 3u);
  EXPECT_TRUE(total[2]->node().activeInHierarchy());
  show(2);
  EXPECT_EQ(active.size(), 2u);
  EXPECT_FALSE(total[2]->node().active());
  show(3);
  EXPECT_TRUE(total[2]->node().active());
  EXPECT_EQ(made, 3);
  // A negative count is treated like zero.
  show(-1);
  EXPECT_TRUE(active.empty());
}

TEST_F(SceneObjects, APathNamesTheParents) {
  Node& panel = scene.root().AddChild("Panel");
  Node& button = panel.AddChild("Button");
  // The number limits how many names are given, counted from the node upwards; without it the path
  // goes on through the ancestors.
  EXPECT_EQ(GetObjectPathInScene(button, 2), "Panel/Button");
  EXPECT_TRUE(GetObjectPathInScene(button).ends_with("/Panel/Button"));
  EXPECT_EQ(GetObjectPathInScene(button, 1, [](const Node& node) { return node.active() ? "+" : "-"; }),
            "Button+");
}

TEST_F(SceneObjects, TheBoundHoldsEverythingShownAndTheMiddle) {
  Node& board = scene.root().AddChild("Board", Place::Center({0, 0}, {1000, 1000}));
  board.AddChild("Shown", Place::Center({2 * kUnitsPerWorld, 0}, {kUnitsPerWorld, kUnitsPerWorld}))
      .Add<Tile>();
  Node& hidden = board.AddChild("Hidden", Place::Center({0, 900}, {100, 100}));
  hidden.Add<Tile>();
  hidden.SetActive(false);
  const Rect bound = CalculateCombinedBound(board);
  // The shown tile is centred at 2 world units and is 1 wide, so it ends at 2.5. The hidden one,
  // 900 units up, must not raise the top.
  EXPECT_NEAR(bound.max.x, 2.5f, 1e-4);
  EXPECT_NEAR(bound.max.y, 0.5f, 1e-4);
  // The tile begins at 1.5; the left edge is 0 because the board's own middle is included.
  EXPECT_EQ(bound.min.x, 0);
}

TEST_F(SceneObjects, OnlyOneOfTwoLabelsShowsTheNews) {
  Text& plain = scene.root().AddChild("Plain").Add<Text>();
  // With no second label given, the text goes to the first one.
  StringUtils::SetTextNewsFeed(plain, {}, "old");
  EXPECT_EQ(plain.text(), "old");
  Text& rich = scene.root().AddChild("Rich").Add<Text>();
  StringUtils::SetTextNewsFeed(plain, rich, "new");
  EXPECT_EQ(rich.text(), "new");
  EXPECT_TRUE(rich.node().active());
  EXPECT_FALSE(plain.node().active());
}

TEST_F(SceneObjects, ACountEndsExactlyOnItsTarget) {
  // Near a hundred million, neighbouring floats are 8 apart, so counting in float would miss the
  // last digit.
  constexpr int64_t kStart = 100, kChange = 100'000'001;  // more than a float can tell apart
  std::vector<std::pair<int64_t, int64_t>> told;
  Routine count = EnumerableUtils::CountTo(
      kStart, kChange, [&](int64_t shown, int64_t left) { told.emplace_back(shown, left); }, 1s);
  while (count.Advance()) clock.Advance(0.25);
  ASSERT_EQ(told.size(), 5u);
  EXPECT_EQ(told.front(), std::pair(kStart, kChange));
  // Half of the change is 50,000,000.5, told without its fraction.
  EXPECT_EQ(told[2].first, kStart + 50'000'000);
  EXPECT_EQ(told.back(), std::pair(kStart + kChange, int64_t{0}));
}

TEST(EngineUtils, AGradientReachesBothEnds) {
  const std::vector<Color> points{Color::Black(), Color::White()};
  const Color grey{0.5f, 0.5f, 0.5f, 1};
  EXPECT_EQ(GenerateGradientPoints(points, 3), (std::vector{Color::Black(), grey, Color::White()}));
  EXPECT_EQ(GenerateGradientPoints(points, 1), std::vector{Color::Black()});
  // Positions count in points, so with two points 1 is the last, and 1.5 is held there.
  EXPECT_EQ(GenerateGradientPoint(points, 1.5f), Color::White());
  EXPECT_EQ(GenerateGradientPoint({}, 0), Color::White());
}

TEST(EngineUtils, ColoursAsText) {
  EXPECT_EQ(ColorToHex({1, 0, 16 / 255.0f, 1}), "FF0010FF");
  // The alpha digits 80 are passed over and the colour comes out opaque.
  EXPECT_EQ(HexToColor("FF000080"), (Color{1, 0, 0, 1}));
  EXPECT_THROW(HexToColor("FF00"), std::invalid_argument);
  // Six characters are long enough, so it is the digits that are refused here.
  EXPECT_THROW(HexToColor("no red"), std::invalid_argument);
}

TEST(EngineUtils, Screens) {
  EXPECT_FALSE(IsTablet({1080, 1920}, 320));
  EXPECT_TRUE(IsTablet({1080, 1920}, 300));
  const Vec2 reference{1080, 1920};
  EXPECT_EQ(GetCanvasWidthHeightAfterScale(reference, {1080, 2160}), (Vec2{1080, 2160}));
  // The width is 1.78 times the reference and the height exactly 1. The smaller ratio sets the
  // scale, so the canvas keeps the screen's size.
  EXPECT_EQ(GetCanvasWidthHeightAfterScale(reference, {1920, 1920}), (Vec2{1920, 1920}));
}

TEST(EngineUtils, IdentifiersBeginWithTheirMoment) {
  const Clock clock(1234567);
  EXPECT_TRUE(std::regex_match(CreateUniqueId(), std::regex("1234567_[0-9a-f]{32}")));
}

TEST(PlatformUtils, NamesLeadBackToTheirPlatform) {
  // Names are matched in capitals; the same name in small letters is refused below.
  EXPECT_EQ(PlatformUtils::GetPlatform("IPHONEPLAYER"), RuntimePlatform::IPhonePlayer);
  EXPECT_NO_THROW(PlatformUtils::GetPlatform(PlatformUtils::CurrentPlatformName()));
  EXPECT_THROW(PlatformUtils::GetPlatform("iphoneplayer"), std::invalid_argument);
}

}  // namespace
}  // namespace gems::EngineUtils

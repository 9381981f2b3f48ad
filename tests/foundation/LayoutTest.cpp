/*
 * Measures where the layout helpers put rectangles: on circles, in grids, inside scroll views,
 * against screen edges and while moving to another layout. An Engine supplies the scene, and its
 * frames carry the animations, so a test starts a movement, calls Wait and then compares. Expected
 * places are often taken from RectIn, which gives a rectangle in another node's space whatever its
 * anchors. Positions on nodes are in canvas units, and kUnitsPerWorld converts them to world
 * units.
 */
#include <gtest/gtest.h>

#include "foundation/layout/CircularLayoutUtils.h"
#include "foundation/layout/RectLayout.h"
#include "foundation/layout/RectTransformTweenExtensions.h"
#include "foundation/layout/RectTransformUtils.h"
#include "foundation/layout/UIPlacementUtils.h"
#include "platform/app/Engine.h"

namespace gems {
namespace {

using namespace RectTransformUtils;

struct RectLayoutTest : testing::Test {
  Engine engine{{}};
  Node& root = engine.scene.root();

  void Wait(double seconds) {
    // The small threshold absorbs rounding from repeated subtraction, which could otherwise add a
    // frame.
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
  static void ExpectNear(Vec2 a, Vec2 b) {
    EXPECT_NEAR(a.x, b.x, 0.01f);
    EXPECT_NEAR(a.y, b.y, 0.01f);
  }
};

TEST_F(RectLayoutTest, ACirclePutsItsItemsClockwiseFromTheTop) {
  const struct {
    int index;
    float offset, angle, rotation;
    Vec2 at;
  } kCases[] = {{0, 0, 0, 0, {0, 100}},
                {1, 0, 90, -90, {100, 0}},
                {2, 0, 180, 0, {0, -100}},
                {3, 0, 270, -270, {-100, 0}},
                {0, 0.5f, 45, -45, {70.71f, 70.71f}}};
  for (const auto& row : kCases) {
    const auto location = CircularLayoutUtils::GetLocation(row.index, 4, 100, row.offset);
    EXPECT_FLOAT_EQ(location.Angle, row.angle);
    EXPECT_FLOAT_EQ(CircularLayoutUtils::GetReadableRotation(row.angle), row.rotation);
    ExpectNear(location.AnchoredPosition, row.at);
  }
}

TEST_F(RectLayoutTest, GridsAreAsSquareAsTheirCountAllows) {
  const struct {
    int count;
    // Rows, columns and the cells left empty: 7 items take 3 by 3 with 2 over.
    Division division;
  } kCases[] = {{12, {3, 4}},   {24, {4, 6}},   {25, {5, 5}},   {7, {3, 3, 2}},
                {5, {2, 3, 1}}, {3, {2, 2, 1}}, {1, {2, 1, 1}}, {2, {2, 1}}};
  for (const auto& [count, division] : kCases) EXPECT_EQ(CalculateBestDivision(count), division) << count;
  EXPECT_THROW(CalculateBestDivision(0), std::invalid_argument);

  Node& board = root.AddChild("Board", Place::Center({}, {820, 430}));
  auto& grid = board.Add<GridLayout>(Cells{.spacing = {20, 10}, .padding = 10});
  FitCells(grid, board, {4, 5});
  // Width is 820 less 20 of padding and four gaps of 20, 720 for 5 columns; height is 430 less 20
  // and three gaps of 10, 380 for 4 rows.
  EXPECT_EQ(grid.cellSize, Vec2(144, 95));
  FitCells(grid, board, {4, 5}, CellShape::Square);
  EXPECT_EQ(grid.cellSize, Vec2(95, 95));
  // A division without rows leaves the cells as they were.
  FitCells(grid, board, {0, 5});
  EXPECT_EQ(grid.cellSize, Vec2(95, 95));

  for (int i = 0; i < 20; ++i) board.AddChild("Cell");
  RefreshLayout(board);
  EXPECT_EQ(board.children()[4]->LocalPosition().y, board.children()[0]->LocalPosition().y);
  // Seven cells of 95 would fit across the board, so the sixth starts a new row because the grid
  // holds to five columns.
  EXPECT_LT(board.children()[5]->LocalPosition().y, board.children()[0]->LocalPosition().y);
}

TEST_F(RectLayoutTest, AnItemScrollsToEitherEdgeOfItsWindow) {
  Node& window = root.AddChild("Window", Place::Center({}, {1000, 1000}));
  // The window is inactive while the view is put together, so it becomes active with its content
  // already set.
  window.SetActive(false);
  Node& content = window.AddChild("Content", Place::TopLeft({}, {2000, 2000}));
  auto& view = window.Add<ScrollView>();
  view.content = content;
  window.SetActive(true);
  Node& item = content.AddChild("Item", Place::TopLeft({500, -500}, {100, 100}));
  const struct {
    ScrollOptions options;
    Vec2 item, position;
  } kCases[] = {
      {{}, {500, -500}, {0, 0.5f}},
      {{.offset = 100}, {500, -500}, {0, 0.6f}},
      {{}, {500, -1800}, {0, 0}},
      {{.offset = 85, .reverseArrangement = true}, {500, -1000}, {0, 0.815f}},
      {{.direction = ScrollDirection::Horizontal}, {300, 0}, {0.3f, 1}},
      {{.reverseArrangement = true, .direction = ScrollDirection::Horizontal}, {1300, 0}, {0.4f, 1}},
      {{.duration = 0.5s, .direction = ScrollDirection::Horizontal}, {300, 0}, {0.3f, 1}},
  };
  for (const auto& row : kCases) {
    // Each case starts from the top left, so the axis that is not scrolled must keep its 0 or 1.
    view.SetNormalizedPosition({0, 1});
    item.SetAnchoredPosition(row.item);
    ScrollToItem(view, item, row.options);
    Wait(row.options.duration.count());
    ExpectNear(view.NormalizedPosition(), row.position);
  }

  view.SetNormalizedPosition({0, 1});
  item.SetAnchoredPosition({1001, 0});
  EXPECT_EQ(IsShowing(view, item), (Showing{false, true}));
  item.SetAnchoredPosition({999, 101});
  // The left edge is one unit inside the window, but the bottom is one unit above it. The margin
  // of two units on the next check brings it back in.
  EXPECT_EQ(IsShowing(view, item), (Showing{true, false}));
  EXPECT_EQ(IsShowing(view, item, 2 / kUnitsPerWorld), (Showing{true, true}));
}

TEST_F(RectLayoutTest, CentresAreRightWhateverAnchorsAndPivot) {
  Node& parent = root.AddChild("Parent", Place::Center({100, 50}, {400, 200}));
  // The shifted and doubled parent makes local and world coordinates differ, so mixing them up
  // would show.
  parent.SetScale(2);
  for (const Place& place : {Place::Center({30, 20}, {60, 40}), Place::TopLeft({30, -20}, {60, 40}),
                             Place::BottomRight({-30, 20}, {60, 40})}) {
    Node& rect = parent.AddChild("Rect", place);
    const Vec2 center = rect.RectIn(parent).center();
    ExpectNear(GetCenteredAnchoredPosition(rect), center);
    ExpectNear(GetLocalCenter(rect), center);

    SetCenteredAnchoredPosition(rect, {-70, 10});
    ExpectNear(rect.RectIn(parent).center(), {-70, 10});
    SetWorldCenter(rect, {1, 2});
    ExpectNear(GetWorldCenter(rect), {1, 2});

    Node& mark = root.AddChild("Mark", Place::BottomLeft({}, {10, 10}));
    UIPlacementUtils::PlaceAtReference(rect, mark, {5, 0});
    // The offset of 5 is measured in the parent's space, whose scale of 2 makes it 10 here.
    ExpectNear(rect.WorldCenter() * kUnitsPerWorld, mark.WorldCenter() * kUnitsPerWorld + Vec2{10, 0});
  }
}

TEST_F(RectLayoutTest, ARectangleTakesTheLayoutOfAnother) {
  Node& from = root.AddChild("From", Stretch{10, 20, 30, 40});
  from.SetRotation(350);
  from.SetScale(0.5f);
  Node& rect = root.AddChild("Rect", Place::TopLeft({5, 6}, {70, 80}));
  const RectLayout before(rect);
  int ended = 0;
  PasteValuesFrom(rect, from, 0.2s, Ease::Linear).OnComplete([&] { ++ended; });
  Wait(0.1);
  // Halfway from 0 to 350 degrees is -5 by the short way and 175 by the long one; remainder brings
  // equal angles to the same number.
  EXPECT_NEAR(std::remainder(rect.rotation().z, 360.0f), -5, 0.1f) << "the short way";
  PasteValuesFrom(rect, from, 0.2s, Ease::Linear).OnComplete([&] { ended += 10; });
  Wait(0.3);
  // The second movement replaces the first, whose ending is not reported; otherwise this would be
  // 11.
  EXPECT_EQ(ended, 10);
  EXPECT_EQ(rect.RectIn(root), from.RectIn(root));

  RectLayout().ApplyTo(rect);
  // A layout that was never filled changes nothing.
  EXPECT_EQ(rect.Size(), from.Size());
  before.ApplyTo(rect);
  EXPECT_EQ(rect.Size(), Vec2(70, 80));
}

TEST_F(RectLayoutTest, MarginsGrowInwards) {
  using namespace RectTransformTweenExtensions;
  Node& rect = root.AddChild("Rect", Stretch{10, 20, 30, 40});
  DORight(rect, 50, 0.1s);
  DOTop(rect, 0, 0.1s);
  Wait(0.2);
  // Margins run left, bottom, right, top. The two movements change one side each and must not stop
  // one another.
  EXPECT_EQ(rect.RectIn(root), root.LocalRect().Inset(10, 20, 50, 0));
  DOStretchMargins(rect, {1, 2, 3, 4}, 0.1s);
  Wait(0.2);
  EXPECT_EQ(rect.RectIn(root), root.LocalRect().Inset(1, 2, 3, 4));

  UIPlacementUtils::ApplyAnchor(rect, {1, 0.5f}, {20, 10});
  // At the right-hand anchor the x offset is turned inwards; y keeps its sign at the middle.
  EXPECT_EQ(rect.anchoredPosition(), Vec2(-20, 10));
}

TEST_F(RectLayoutTest, EffectsStayOnTheScreenInWindowsOfAnySize) {
  Node& effect = root.AddChild("Effect", Place::Center({}, {100, 100}));
  effect.AddChild("Text", Place::Center({}, {200, 50}));
  for (int width : {540, 1080}) {
    engine.screen.Resize(width, width * 16 / 9);
    // Half the screen is 540 units in both windows. The text, 200 wide, is the widest part, and at
    // scale 2 it reaches 200 to each side.
    const float edge = 540 / kUnitsPerWorld, half = 200 / kUnitsPerWorld;
    ExpectNear(ClampWorldPositionToScreenHorizontal({-9, 1}, effect, 2), {half - edge, 1});
    ExpectNear(ClampWorldPositionToScreenHorizontal({9, 1}, effect, 2), {edge - half, 1});
    ExpectNear(ClampWorldPositionToScreenHorizontal({0.5f, 1}, effect, 2), {0.5f, 1});
  }
}

}  // namespace
}  // namespace gems

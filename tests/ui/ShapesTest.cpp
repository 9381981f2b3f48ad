/*
 * Checks the geometry behind three widgets against numbers worked out by hand: where cards lie in
 * a fan, how a line is smoothed, and how a picture is bent and touched. ArcLayout and the
 * smoothing are plain calculations run from tables. The other two need an Engine for their nodes,
 * and the filled area is painted to a surface in memory and read back as pixels.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Surface.h"
#include "ui/widgets/ArcLayout.h"
#include "ui/widgets/PerspectiveImage.h"
#include "ui/widgets/UILineRenderer.h"

namespace gems {
namespace {

void ExpectNear(Vec2 a, Vec2 b, const std::string& what = {}) {
  EXPECT_NEAR(a.x, b.x, 0.01f) << what;
  EXPECT_NEAR(a.y, b.y, 0.01f) << what;
}

TEST(ArcLayout, CardsMoveTogetherBendAndBreakIntoRows) {
  // By default cards are 120 x 180 and 90 apart, so five take 4 * 90 + 120 = 480. A maxWidth of
  // 150 limits the way between the outer centers: 150 / 3 = 50 for four cards. The arc has a
  // radius of 1 / 0.002 = 500, so a step is 90 / 500 = 0.18 rad or 10.31 degrees, and the outer
  // cards lie at 500 * sin 0.18 = 89.51.
  const struct {
    const char* what;
    int count;
    ArcLayoutSettings settings;
    std::vector<Vec2> at;
    Vec2 occupied;
    float turn = 0, scale = 1;  // of the first
  } kCases[] = {
      {"none", 0, {}, {}, {0, 0}},
      {"one", 1, {}, {{0, 0}}, {120, 180}},
      {"a row", 5, {}, {{-180, 0}, {-90, 0}, {0, 0}, {90, 0}, {180, 0}}, {480, 180}},
      {"a full row", 4, {.maxWidth = 150}, {{-75, 0}, {-25, 0}, {25, 0}, {75, 0}}, {270, 180}},
      {"closer", 3, {.adaptToCount = true}, {{-76, 0}, {0, 0}, {76, 0}}, {266, 171}, 0, 0.95f},
      {"closest",
       5,
       {.adaptToCount = true},
       {{-102, 0}, {-51, 0}, {0, 0}, {51, 0}, {102, 0}},
       {306, 153},
       0,
       0.85f},
      {"three rows",
       7,
       {.maxItemsPerRow = 3},
       {{-90, 60}, {0, 60}, {90, 60}, {-90, 0}, {0, 0}, {90, 0}, {0, -60}},
       {300, 300}},
      {"an arc",
       3,
       {.curvature = 0.002f},
       {{-89.51f, 0}, {0, 8.08f}, {89.51f, 0}},
       {329.32f, 198.58f},
       10.31f},
  };
  for (const auto& row : kCases) {
    const ArcLayout layout = ArcLayout::Calculate(row.count, row.settings);
    ASSERT_EQ(layout.slots.size(), row.at.size()) << row.what;
    for (size_t i = 0; i < row.at.size(); ++i) ExpectNear(layout.slots[i].Position, row.at[i], row.what);
    ExpectNear(layout.occupiedSize, row.occupied, row.what);
    // Without cards there is no first slot to look at.
    if (row.at.empty()) continue;
    EXPECT_NEAR(layout.slots[0].RotationZ, row.turn, 0.01f) << row.what;
    EXPECT_FLOAT_EQ(layout.slots[0].Scale, row.scale) << row.what;
  }
}

TEST(UILineRenderer, ALinePassesSmoothlyThroughItsPoints) {
  // Each stretch is cut into smoothness pieces along a Catmull-Rom curve, with the end points
  // doubled. Halfway along the first one x is (9 * 10 - 20) / 16 = 4.375 and y is -10 / 16 =
  // -0.625. With 0 pieces just the last point is left.
  const struct {
    std::vector<Vec2> points;
    int smoothness;
    std::vector<Vec2> line;
  } kCases[] = {
      {{{0, 0}, {10, 0}, {20, 10}}, 2, {{0, 0}, {4.375f, -0.625f}, {10, 0}, {15.625f, 5}, {20, 10}}},
      {{{0, 0}, {3, 6}}, 1, {{0, 0}, {3, 6}}},
      {{{0, 0}, {3, 6}}, 0, {{3, 6}}},
      {{}, 5, {}},
  };
  for (const auto& row : kCases) {
    const auto line = UILineRenderer::InterpolatePoints(row.points, row.smoothness);
    ASSERT_EQ(line.size(), row.line.size());
    for (size_t i = 0; i < line.size(); ++i) ExpectNear(line[i], row.line[i]);
  }
}

TEST(UILineRenderer, TheAreaBelowIsSeenWithoutTheLine) {
  Engine engine{{}};
  auto& area = engine.scene.root().AddChild("Area").Add<UILineRenderer>();
  area.points = {{-40, 40}, {40, 40}};
  area.lineThickness = 8;
  area.lineColor.a = 0;
  area.fillArea = true;
  area.fillColor = area.bottomFillColor = {1, 0, 0};
  Surface surface{{.width = 100, .height = 100, .inMemory = true}};
  Painter painter{surface};
  painter.Begin(1);
  area.Draw(painter, {});
  painter.End();
  surface.Present();
  const Pixels picture = surface.Read();
  // The line lies at y = 40, which is row 10 of the picture. Row 30 is in the area below it; row 8
  // is in the line's upper half, where the fill must not reach.
  EXPECT_EQ(picture.At(50, 30)[0], 255);
  EXPECT_EQ(picture.At(50, 8)[0], 0) << "the upper half of the line";
}

TEST(PerspectiveImage, IsTouchedWhereItIsSeen) {
  Engine engine{{}};
  Node& node = engine.scene.root().AddChild("Card", Place::Center({}, {200, 100}));
  auto& card = node.Add<PerspectiveImage>("art/chip");
  ExpectNear(card.Map({0.3f, 0.8f}), {0.3f, 0.8f});

  card.topLeft = {0.2f, 1}, card.topRight = {0.8f, 1};
  // The picture's middle goes to where the diagonals of the bent shape cross: 0.5 / 0.8 = 0.625.
  ExpectNear(card.Map({0.5f, 0.5f}), {0.5f, 0.625f}, "further away is smaller");
  ExpectNear(card.Map({1, 1}), {0.8f, 1});
  EXPECT_TRUE(card.IsHit({0, 45}));
  EXPECT_TRUE(card.IsHit({-95, -49}));
  EXPECT_FALSE(card.IsHit({-95, 45})) << "beside the narrow end";
  card.correctRaycast = false;
  EXPECT_TRUE(card.IsHit({-95, 45}));

  card.ResetPerspective();
  card.correctRaycast = true;
  // This corner lies on the line between its two neighbors, so the shape is a triangle and has no
  // usable perspective. Map then gives the mean of the corners, 1.5 / 4 = 0.375, and a touch at
  // (0.3, 0.3) is no hit.
  card.topRight = {0.5f, 0.5f};  // folded
  ExpectNear(card.Map({0.5f, 0.5f}), {0.375f, 0.375f});
  EXPECT_FALSE(card.IsHit({-40, -20}));
}

}  // namespace
}  // namespace gems

/*
 * Builds boxes with child nodes, runs the layouts on them and compares where the children end up,
 * which Placed writes as text. Layout components read the wishes and sizes of the children and
 * place them when RefreshLayout or RunLayouts is called, so a test calls one of these after a
 * change and before it measures.
 */
#include <gtest/gtest.h>

#include "platform/app/Clock.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/Text.h"
#include "platform/tasks/Scheduler.h"

namespace gems {
namespace {

struct LayoutTest : testing::Test {
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;

  Node& AddBox(float width, float height) {
    return scene.root().AddChild("box", Place::Center({}, {width, height}));
  }

  // The children's left or upper sides, and their lengths: "10+50 80+50".
  static std::string Placed(const Node& node, Layout::Axis axis) {
    std::string text;
    for (const Node* child : node.children()) {
      const Rect rect = child->RectIn(node), outer = node.LocalRect();
      // Y grows upwards, so on that axis the distance is taken down from the parent's upper side.
      const float start = axis == Layout::kX ? rect.min.x - outer.min.x : outer.max.y - rect.max.y;
      const float length = axis == Layout::kX ? rect.width() : rect.height();
      if (!text.empty()) text += " ";
      text += std::to_string(std::lround(start)) + "+" + std::to_string(std::lround(length));
    }
    return text;
  }
};

TEST_F(LayoutTest, ARowSharesItsRoomOut) {
  // Children of 100, 60 (which can grow) and 40 units, in a row of 420 with 10 units of padding.
  const struct {
    Flow flow;
    const char* placed;
  } rows[] = {
      {{.spacing = 20, .align = {0, 0.5f}}, "10+100 130+60 210+40"},
      {{.spacing = 20}, "90+100 210+60 290+40"},
      {{.spacing = 20, .align = {1, 0.5f}, .reversed = true}, "310+100 230+60 170+40"},
      {{.widths = Sizes::Spread}, "10+100 210+60 370+40"},
      {{.spacing = 20, .widths = Sizes::Fit}, "10+100 130+220 370+40"},
      {{.spacing = 20, .widths = Sizes::Fill}, "10+120 150+120 290+120"},
  };
  // Padding leaves 400 units; the children and two gaps of 20 take 240, so 160 are spare. By
  // default half of that goes in front (10 + 80 = 90). Fit gives it to the child that can grow (60
  // + 160 = 220), Spread makes gaps of (400 - 200) / 2 = 100, and Fill makes each child (400 - 40)
  // / 3 = 120 wide.
  for (const auto& row : rows) {
    Node& node = AddBox(420, 100);
    node.Add<RowLayout>(row.flow).padding = 10;
    for (float width : {100.0f, 60.0f, 40.0f}) node.AddChild("child", Place::Center({}, {width, 50}));
    node.children()[1]->Add<LayoutElement>(Wish{.flexible = {1, 0}});
    RefreshLayout(node);
    EXPECT_EQ(Placed(node, Layout::kX), row.placed);
    EXPECT_EQ(Placed(node, Layout::kY), "25+50 25+50 25+50");
  }
}

TEST_F(LayoutTest, WhatHasTooLittleRoomShrinksDownToItsLeastSize) {
  Node& node = AddBox(150, 100);
  node.Add<RowLayout>(Flow{.widths = Sizes::Fit});
  node.AddChild("label").Add<LayoutElement>(Wish{.preferred = {200, 0}});
  // The two want 250 units but get 150. The icon's least size equals its wish, so the label alone
  // gives up the missing 100.
  node.AddChild("icon").Add<LayoutElement>(Wish{.min = {50, 0}, .preferred = {50, 0}});
  RefreshLayout(node);
  EXPECT_EQ(Placed(node, Layout::kX), "0+100 100+50");
}

TEST_F(LayoutTest, ARowThatWasNarrowedAndWidenedLooksAsBefore) {
  Node& node = AddBox(300, 100);
  node.Add<RowLayout>(Flow{.widths = Sizes::Fit, .heights = Sizes::Fill});
  node.AddChild("icon", Place::Center({}, {50, 50}));
  node.AddChild("bar").Add<LayoutElement>(Wish{.flexible = {1, 0}});
  node.AddChild("label").Add<LayoutElement>(Wish{.preferred = {80, 0}});
  // At 60 units there is no room for the icon's 50 and the label's 80. Later runs must start from
  // these wishes again, not from the widths of the narrow run, or the bar would not get back its
  // 300 - 130 = 170.
  for (const float width : {300.0f, 60.0f, 400.0f, 300.0f}) {
    node.SetSize({width, 100});
    RefreshLayout(node);
  }
  EXPECT_EQ(Placed(node, Layout::kX), "0+50 50+170 220+80");
}

TEST_F(LayoutTest, AGridFillsItsRowsOrColumns) {
  const struct {
    Cells cells;
    const char *x, *y;
  } grids[] = {
      {{.columns = 2}, "45+50 105+50 45+50 105+50 45+50", "5+30 5+30 45+30 45+30 85+30"},
      {{.rows = 2, .downFirst = true}, "15+50 15+50 75+50 75+50 135+50", "25+30 65+30 25+30 65+30 25+30"},
      {{.align = {0, 1}}, "0+50 60+50 120+50 0+50 60+50", "0+30 0+30 0+30 40+30 40+30"},
      {{.align = {0, 1}, .reversed = true}, "60+50 0+50 120+50 60+50 0+50", "40+30 40+30 0+30 0+30 0+30"},
  };
  // Five cells in two columns make three rows, a block of 110 by 110 in a box of 200 by 120, hence
  // the offsets 45 and 5. Without a count, as many columns are used as fit: three take 170, four
  // would take 230. Reversed gives the first place to the last child.
  for (const auto& grid : grids) {
    Node& node = AddBox(200, 120);
    auto& layout = node.Add<GridLayout>(grid.cells);
    layout.cellSize = {50, 30};
    layout.spacing = {10, 10};
    for (int i = 0; i < 5; ++i) node.AddChild("cell");
    RefreshLayout(node);
    EXPECT_EQ(Placed(node, Layout::kX), grid.x);
    EXPECT_EQ(Placed(node, Layout::kY), grid.y);
  }
}

TEST_F(LayoutTest, ACardGrowsWithItsTextInsideTheSameCall) {
  Node& list = AddBox(600, 1000);
  list.Add<ColumnLayout>(Flow{.spacing = 20, .align = {0.5f, 1}, .widths = Sizes::Fill});
  Node& card = list.AddChild("card");
  card.Add<ColumnLayout>(Flow{.padding = 30, .widths = Sizes::Fill, .heights = Sizes::Fit});
  card.Add<ContentSize>(Fits::Height);
  Node& paragraph = card.AddChild("text");
  auto& text = paragraph.Add<Text>("Short", TextStyle{.size = 40, .wrap = true});
  Node& next = list.AddChild("next");
  RefreshLayout(list);
  const float line = paragraph.Height();
  EXPECT_EQ(card.Size(), (Vec2{600, line + 60}));

  text.SetText("Now it is so long that it takes more than one line of this narrow card");
  // The text wraps at 600 - 2 * 30 = 540 units, so its height is known only after the widths are
  // settled. The card's height follows from it, and the place of the next node from the card's,
  // all in this one call.
  RefreshLayout(list);
  EXPECT_GT(paragraph.Height(), line * 1.5f);
  EXPECT_EQ(card.Height(), paragraph.Height() + 60);
  EXPECT_NEAR(card.RectIn(list).min.y - next.RectIn(list).max.y, 20, 0.01f);
}

TEST_F(LayoutTest, WhoIsHiddenOrIgnoredTakesNoRoomAndASwitchedOffLayoutLetsGo) {
  Node& node = AddBox(300, 100);
  auto& row = node.Add<RowLayout>(Flow{.align = {0, 0.5f}});
  for (int i = 0; i < 4; ++i) node.AddChild("child", Place::Center({}, {50, 50}));
  const auto child = [&](int i) -> Node& { return *node.children()[size_t(i)]; };
  child(0).SetActive(false);
  child(1).Add<LayoutElement>(Wish{.ignored = true});
  RunLayouts();
  // The inactive and the ignored child keep their own centred place, (300 - 50) / 2 = 125, while
  // the other two line up from 0 as if they were alone.
  EXPECT_EQ(Placed(node, Layout::kX), "125+50 125+50 0+50 50+50");

  row.SetEnabled(false);
  child(3).SetAnchoredX(77);
  RunLayouts();
  EXPECT_EQ(child(3).anchoredPosition().x, 77);
}

}  // namespace
}  // namespace gems

/*
 * Taps through a TabController with three tabs and checks which content is showing, which button
 * is lit and which changes are reported. Contents take 0.2 s to leave, so a tap can arrive while
 * the one before is still being carried out. Build may be called again within a test; tabs then
 * refers to the new controller, and changes goes on collecting.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/canvas/Graphic.h"
#include "platform/controls/Button.h"
#include "ui/animations/Animations.h"
#include "ui/menus/TabController.h"

namespace gems {
namespace {

struct TabTest : testing::Test {
  Engine engine{{}};
  Node& root = engine.scene.root();
  Ref<TabController> tabs;
  std::vector<int> changes;

  // Contents that take 0.2 s to leave.
  void Build(std::string key, int defaultIndex) {
    const BuildScope scope;
    tabs = root.AddChild("Tabs").Add<TabController>();
    tabs->lastIndexKey = std::move(key);
    tabs->defaultIndex = defaultIndex;
    tabs->TabIndexChange.Add(*tabs, [this](int index) { changes.push_back(index); });
    for (int i = 0; i < 3; ++i) {
      Node& content = tabs->node().AddChild("Content");
      auto& fade = content.Add<FadeAnimation>();
      fade.canvasGroup = content.Add<CanvasGroup>();
      fade.duration = 0.2s;
      auto& tab = content.Add<BaseTab>();
      tab.outAnimation = fade;
      content.SetActive(false);

      Node& node = tabs->node().AddChild("Button");
      node.Add<Button>();
      auto& button = node.Add<TabButton>();
      button.tab = tab;
      button.dependentObjects = {node.AddChild("Light")};
      tabs->buttons.emplace_back(button);
    }
  }
  void Tap(int index) { tabs->buttons[size_t(index)]->Get<Button>()->Click(); }
  void Wait(double seconds) {
    for (; seconds > 1e-6; seconds -= 0.02) engine.Frame(0.02);
  }
  // "-C-" for the second content, "--B" for the last button lit, "-X-" for both.
  std::string Look() const {
    std::string look;
    for (const auto& button : tabs->buttons) {
      // Lit counts 1 and showing counts 2, which together pick one of the four signs.
      look += "-BCX"[button->dependentObjects[0]->active() + 2 * button->tab->IsShowing()];
    }
    return look;
  }
};

TEST_F(TabTest, OnlyTheLastOfSeveralQuickTapsCounts) {
  struct Row {
    std::vector<int> taps;
    std::string end;
    std::vector<int> changes;
  };
  Build("", 0);
  // Taps are 0.1 s apart, half the time a content needs to leave. In the second row the tap on 0
  // overtakes the one on 2, which is never reported. The first row also holds the 0 from the
  // opening of the default tab, and tapping the open tab again reports nothing.
  for (const Row& row :
       {Row{{1}, "-X-", {0, 1}}, {{2, 0}, "X--", {0}}, {{1, 0}, "X--", {0}}, {{0}, "X--", {}}}) {
    for (int tap : row.taps) {
      Tap(tap);
      Wait(0.1);
    }
    Wait(0.3);
    EXPECT_EQ(Look(), row.end);
    EXPECT_EQ(std::exchange(changes, {}), row.changes);
  }
  tabs->ChangeTab(3);
  tabs->ReturnPreviousTab();
  EXPECT_EQ(Look(), "X--");

  Tap(2);
  // The button lights up at once, while the content and the report wait for the fade. Destroying
  // the controller in between drops the report.
  EXPECT_EQ(Look(), "C-B") << "the old content leaves first";
  tabs->node().Destroy();
  Wait(0.3);
  EXPECT_TRUE(changes.empty());
}

TEST_F(TabTest, KeepsThePlayersChoiceWhenItHasAKey) {
  Build("tab", 1);
  Tap(2);
  Wait(0.3);
  tabs->node().SetActive(false);
  // A second controller with the same key opens at 2, the tab last chosen, and not at its default
  // of 1.
  Build("tab", 1);
  EXPECT_EQ(Look(), "--X");
  Build("", 1);
  Tap(2);
  Wait(0.3);
  tabs->node().SetActive(false);
  tabs->node().SetActive(true);
  Wait(0.3);
  EXPECT_EQ(Look(), "-X-");
}

}  // namespace
}  // namespace gems

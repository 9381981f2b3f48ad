#include "app/PlayedApp.h"
#include "games/board/quistal/QuistalMenu.h"
#include "platform/data/Amounts.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

struct QuistalTest : PlayedApp {
  QuistalMenu& Menu() { return *app->engine.scene.Find<QuistalMenu>(); }
  Bubble& FrontMost() { return *Menu().machine->FrontMostBubble(); }
  void OpenWater() {
    app = std::make_unique<App>(*FindEdition("quistal"), Engine::Options{.dataFolder = folder});
    Random::Default().Seed(1);
    seat.Until("Bubble#1", 10);
    seat.Wait(0.5);
  }
  std::vector<Bubble*> Living() {
    std::vector<Bubble*> bubbles = Menu().machine->node().GetAllInChildren<Bubble>();
    std::erase_if(bubbles, [](const Bubble* bubble) { return !bubble->IsActive(); });
    return bubbles;
  }
};

// Everything happens within the tap: a kill can neither save a stake nor cost a win.
TEST_F(QuistalTest, EachTapIsAWholeRound) {
  OpenWater();
  int popped = 0, wobbled = 0;
  while (popped < 3 || wobbled < 3) {
    Bubble& bubble = FrontMost();
    const int64_t before = Gems(), prize = TimesTruncated(10, bubble.kind().Multiplier);
    bubble.button->Click();
    const bool isPopped = !bubble.IsActive();
    ++(isPopped ? popped : wobbled);
    ASSERT_EQ(Gems(), before - 10 + (isPopped ? prize : 0));
    EXPECT_FALSE(Menu().IsGameRunning());
  }
  seat.Wait(0.02);  // the frame is stored as a whole
  const int64_t gems = Gems();
  Kill();
  OpenWater();
  EXPECT_EQ(Gems(), gems);
}

TEST_F(QuistalTest, TheWaterStaysFull) {
  OpenWater();
  Menu().ControlGroup().selectionController->ConfigureSelectedIndices(1, 1);
  Menu().UpdateBoard();
  EXPECT_EQ(Living().front()->kind().Multiplier, 20) << "what was chosen";
  const auto countLiving = [&] {
    std::map<const BubblePopModel*, int> living;
    for (const Bubble* bubble : Living()) ++living[&bubble->kind()];
    return living;
  };
  const size_t kinds = countLiving().size();
  for (int second = 0; second < 200; ++second) {
    FrontMost().button->Click();
    seat.Wait(1);
    int sum = 0;
    for (const auto& [kind, count] : countLiving()) {
      EXPECT_LE(count, kind->MaxBubbleCount);
      sum += count;
    }
    ASSERT_GE(sum, static_cast<int>(2 * kinds - 1));  // one may be on its way
  }
}

// However quickly they are popped, there are others to choose from, and not only at the ground.
TEST_F(QuistalTest, NewBubblesComeAsFastAsOldOnesPop) {
  OpenWater();
  double inUpperHalf = 0;
  constexpr int kSeconds = 60;
  for (int second = 0; second < kSeconds; ++second) {
    for (int tap = 0; tap < 3; ++tap) {
      Menu().machine->TryToPopBubble(FrontMost());
      seat.Wait(0.33);
    }
    const float middle = Menu().machine->node().LocalRect().center().y;
    inUpperHalf += std::ranges::count_if(
        Living(), [=](const Bubble* bubble) { return bubble->node().anchoredPosition().y > middle; });
  }
  EXPECT_GT(inUpperHalf / kSeconds, 4);
}

// The end of the pop doesn't take away what has become another bubble meanwhile.
TEST_F(QuistalTest, ANewBoardDuringAPopStaysAsItIs) {
  OpenWater();
  const Bubble& popped = FrontMost();
  while (popped.IsActive()) popped.button->Click();
  seat.Wait(0.1);
  Menu().UpdateBoard();
  for (Bubble* bubble : Living()) {  // towards the middle, or one might leave at the top
    bubble->node().SetAnchoredPosition(bubble->node().anchoredPosition() * 0.5f);
  }
  const size_t bubbles = Living().size();
  seat.Wait(0.3);
  EXPECT_EQ(Living().size(), bubbles);
  const float ground = Menu().machine->node().LocalRect().min.y;
  for (const Bubble* bubble : Living()) EXPECT_GT(bubble->node().anchoredPosition().y, ground) << "a new one";
}

TEST_F(QuistalTest, WithoutGemsABubbleStaysAsItIs) {
  OpenWater();
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, Gems()}}, .Place = EconomyPlace::Play});
  Bubble& bubble = FrontMost();
  bubble.button->Click();
  EXPECT_TRUE(bubble.IsActive());
  EXPECT_EQ(Gems(), 0);
}

// A hundred thousand taps on each kind of bubble of the built-in record; 4.5 deviations of that many.
TEST(QuistalOddsTest, EveryBubblePaysBackTheSame) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const auto model = FromJson<BubbleModel>(engine.resources.Read("config/quistal/game_machine_model.json"));
  constexpr int kTaps = 100'000;
  for (const BubbleRiskModel& risk : model.Segments.front().ModelsByRisk) {
    for (const BubbleBoardModel& board : risk.Boards) {
      EXPECT_EQ(model.PhaseIndexOf(board.Bubbles.front().Multiplier), 0) << "nothing for the first lesson";
      for (const BubblePopModel& bubble : board.Bubbles) {
        int pops = 0;
        for (int i = 0; i < kTaps; ++i) pops += bubble.DrawPop();
        const double chance = bubble.PopProbability;
        EXPECT_NEAR(pops * static_cast<double>(bubble.Multiplier) / kTaps, 0.96,
                    4.5 * bubble.Multiplier * std::sqrt(chance * (1 - chance) / kTaps))
            << bubble.Multiplier;
      }
    }
  }
}

}  // namespace
}  // namespace gems

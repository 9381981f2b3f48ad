#include "app/PlayedApp.h"
#include "frame/menu/BaseMultiBetMenu.h"

namespace gems {
namespace {

struct BetFieldsTest : PlayedApp {};

// They grow with the screen, towards the column and in width.
TEST_F(BetFieldsTest, OnNoScreenFieldsCoverTheLobbysButtons) {
  for (const char* edition : {"andarbahar", "sicbo"}) {
    Open(edition);
    auto& menu = *app->engine.scene.Find<BaseMultiBetMenu>();
    const Node& screen = menu.node();
    float shortest = 0;
    for (const int height : {1920, 1980, 2040, 2120, 2400}) {
      SCOPED_TRACE(testing::Message() << edition << " at " << height);
      seat.Resize(1080, height);
      seat.Wait(0.5);
      for (const Node* button : screen.Child("LobbyColumn")->children()) {
        if (!button->active()) continue;
        for (const auto& field : menu.betButtons) {
          EXPECT_FALSE(field->node().RectIn(screen).Overlaps(button->RectIn(screen))) << button->name;
        }
      }
      const float field = menu.betButtons.back()->node().RectIn(screen).height();
      EXPECT_GE(field, shortest);
      shortest = field;
    }
    app.reset();
  }
}

// They carry no numbers: what lies there is read from their colours.
TEST_F(BetFieldsTest, NoChipHidesAnother) {
  for (const char* edition : {"andarbahar", "sicbo"}) {
    Open(edition);
    for (const auto& field : app->engine.scene.Find<BaseMultiBetMenu>()->betButtons) {
      field->ShowChips(std::vector<Sprite>(3));
      std::vector<const Node*> chips;
      for (const Node* chip : field->ChipPlace()->children()) {
        if (!chip->active()) continue;
        for (const Node* other : chips) {
          EXPECT_GT((chip->LocalPosition() - other->LocalPosition()).Length(), chip->Width() / 3) << edition;
        }
        chips.push_back(chip);
      }
      EXPECT_EQ(chips.size(), 3u);
    }
    app.reset();
  }
}

// A note tells why it has opened.
TEST_F(BetFieldsTest, WhoTakesTooLargeAChipCanLeaveTheStoreAtOnce) {
  Open("sicbo");
  seat.Tap("1.000#2");  // the first one is the balance
  for (int chip = 0; chip < 2; ++chip) {
    seat.Wait(0.5);
    seat.Tap("Odd");
  }
  seat.Until("You need more gems for this chip", 2);
  seat.Wait(0.5);
  seat.Tap("art/i-back");
  seat.Wait(1);
  EXPECT_FALSE(seat.Sees("Store"));
}

TEST_F(BetFieldsTest, ANoteFromTheHomeScreenLeavesTheWayBackFromTheNextOneInSight) {
  Open("sicbo");
  seat.Tap("Play");  // without a bet
  seat.Wait(0.5);
  seat.Tap("art/i-wheel");
  seat.Wait(1);
  seat.Tap("art/i-close");
}

}  // namespace
}  // namespace gems

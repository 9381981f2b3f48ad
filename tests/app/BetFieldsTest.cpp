/*
 * Opens andarbahar and sicbo in turn and measures their bet fields on screens of several heights,
 * then walks through some sicbo menus by taps. The layout tests set the size, wait, and only then
 * read the rectangles, converted to one common node so that they can be compared. The tap tests
 * find their targets by text or picture name, with waits between the steps.
 */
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
    // Holds the height of a field on the previous screen. The screen heights have to stay in
    // ascending order, since a field may keep its height or grow from one to the next; 0 lets the
    // first one pass.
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
    // Both menu and screen refer into the app and must not be used after this, so each edition
    // looks them up anew.
    app.reset();
  }
}

// With the longest numbers, and with the gain in place of both.
TEST_F(BetFieldsTest, OddsStakeAndGainAreReadInsideTheirField) {
  constexpr float kReadable = 23;
  constexpr std::pair<int, int64_t> kCases[] = {{1920, 0}, {1920, 99'000}, {2640, 0}, {2640, 99'000}};
  for (const char* edition : {"andarbahar", "sicbo"}) {
    Open(edition);
    const auto& buttons = app->engine.scene.Find<BaseMultiBetMenu>()->betButtons;
    for (const auto& [height, gain] : kCases) {
      seat.Resize(1080, height);
      for (const auto& button : buttons) {
        button->UpdateData(22'500, true);
        button->ShowGain(gain);
      }
      seat.Wait(0.5);
      for (const auto& button : buttons) {
        SCOPED_TRACE(testing::Message() << edition << " at " << height << ", field " << button->optionIndex()
                                        << ", gain " << gain);
        // The cast is unchecked and holds only while both games use ChipBetButton for their
        // fields.
        const auto& field = static_cast<const ChipBetButton&>(*button);
        const Node& node = field.node();
        const Rect odds = field.oddText->node().RectIn(node), chips = field.chips->RectIn(node),
                   stake = field.stakeText->node().RectIn(node);
        // Two opposite corners are enough to prove that an upright rectangle lies inside.
        for (const Rect part : {odds, chips, stake})
          EXPECT_TRUE(node.LocalRect().Contains(part.min) && node.LocalRect().Contains(part.max));
        EXPECT_FALSE(odds.Overlaps(chips) || odds.Overlaps(stake) || chips.Overlaps(stake));
        for (const auto& text : {field.oddText, field.stakeText})
          EXPECT_GE(text->Layout().fontSize(), kReadable) << text->text();
      }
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
  // There is no EXPECT, because Tap throws a SeatError when it can't press its target: this tap is
  // the check.
  seat.Tap("art/i-close");
}

}  // namespace
}  // namespace gems

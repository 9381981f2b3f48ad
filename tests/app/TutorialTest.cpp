#include "app/PlayedApp.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

struct TutorialTest : PlayedApp {
  bool SeesHand() { return seat.Sees("PointingHand"); }
};

// A hand points at Play, but not for somebody who is busy, and never at what a popup covers.
TEST_F(TutorialTest, HandShowsPlayToWhoeverWaits) {
  Open("limbo");
  seat.Wait(4);
  EXPECT_FALSE(SeesHand());
  seat.Wait(3);
  EXPECT_TRUE(SeesHand());

  seat.Tap("art/i-plus#3");  // another bet
  seat.Wait(0.1);
  EXPECT_FALSE(SeesHand());
  seat.Wait(16);
  EXPECT_FALSE(SeesHand());
  seat.Wait(3);
  EXPECT_TRUE(SeesHand());

  seat.Tap("art/i-settings");
  seat.Wait(8);
  EXPECT_FALSE(SeesHand());
  MenuManager::ReturnPreviousMenu();
  seat.Wait(7);
  EXPECT_TRUE(SeesHand());

  seat.Tap("Play");
  seat.Wait(0.1);
  EXPECT_FALSE(SeesHand());
}

}  // namespace
}  // namespace gems

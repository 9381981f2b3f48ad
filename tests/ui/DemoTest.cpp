/*
 * Walks through the demonstration as a player would, with a Seat that taps, drags, types and looks
 * for text on the screen. The pages share one running amount, so their order matters.
 */
#include "demo/DemoScreen.h"

#include <gtest/gtest.h>

#include "drive/Seat.h"
#include "platform/app/Engine.h"

namespace gems {
namespace {

// A person goes through the demonstration and tries what each page is about.
TEST(Demo, EveryPageAnswersItsPlayer) {
  Engine engine({});
  engine.scene.root().Build("Demo", BuildDemoScreen);
  Seat seat([&]() -> Engine& { return engine; });
  const auto turnTo = [&](const char* title) {
    // Turns at most as often as there are pages. A title that is not found shows up as a failure
    // in the steps that follow.
    for (size_t page = 0; page < DemoScreen::kPages.size() && !seat.Sees(title); ++page)
      seat.Tap("art/i-next");
    seat.Wait(0.5);
  };

  seat.Wait(0.5);
  seat.Tap("Primary");
  seat.Until("1.285.000", 2);
  seat.Drag("Slider", {200, 0}, 0.3);
  EXPECT_FALSE(seat.Sees("60 %"));

  turnTo("Popups");
  seat.Tap("A question");
  seat.Until("Later", 1);
  EXPECT_THROW(seat.Tap("Settings"), SeatError) << "it lies behind the question";
  seat.Tap("Later");
  seat.Wait(0.5);
  EXPECT_FALSE(seat.Sees("Later"));

  turnTo("Writing");
  seat.Tap("Field");
  seat.Type("Zoë 漢");
  EXPECT_TRUE(seat.Sees("Zoë 漢"));

  turnTo("List");
  seat.Tap("Last");
  seat.Until("10000", 3);
  seat.Tap("First");
  seat.Until("1", 3);

  turnTo("Scratch");
  // Rubs six rows, 120 apart, in both directions, to clear enough foil for the 9.000 that is then
  // added.
  for (const float y : {300.0f, 180.0f, 60.0f, -60.0f, -180.0f, -300.0f}) {
    seat.Drag("Foil", {440, y}, 0.2);
    seat.Drag("Foil", {-440, y}, 0.2);
  }
  seat.Until("1.294.000", 2);

  turnTo("Round");
  seat.Tap("Play");
  seat.Wait(1);
  seat.Tap("Go");
  seat.Wait(0.5);
  seat.Tap("Collect");
  seat.Until("1.294.200", 2);
}

}  // namespace
}  // namespace gems

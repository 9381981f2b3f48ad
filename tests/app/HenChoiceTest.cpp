/*
 * Checks how a player comes to choose the hen that flies, that the choice outlives a kill, and
 * that numbers out of range end at the nearest hen. Rounds are left to be lost, since only what
 * appears between them matters here.
 */
#include "app/PlayedApp.h"
#include "games/drop/flight/FlightMenu.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

struct HenChoice : PlayedApp {
  // The menu belongs to the scene and goes with it, so after a Kill this is stale until
  // OpenMorvane looks it up again.
  FlightMenu* menu = nullptr;

  // Nothing comes up between the rounds but the choice.
  void OpenMorvane() {
    Open("morvane");
    seat.Wait(10);
    std::erase_if(GameConfigs::Instance()->AutoLB, [](const AutoPopupUserData& popup) {
      return popup.Reason != AutoLBReason::CharacterSelection;
    });
    menu = app->engine.scene.Find<FlightMenu>();
  }
  int WhoFlies() const { return menu->machine->character->Data.Id; }
  void PlayRound() {
    seat.Tap("Play");
    seat.Wait(0.5);
    EXPECT_FALSE(seat.Sees("Pick your hen here")) << "it would cover the round";
    seat.Until("Continue", 60);
    seat.Wait(0.5);
    seat.Tap("Continue");
    seat.Wait(1);
  }
};

TEST_F(HenChoice, TheChosenOneFliesFromThenOn) {
  OpenMorvane();
  EXPECT_EQ(WhoFlies(), 0);
  seat.Tap("art/paths/hen-snow-icon");
  seat.Wait(1);
  seat.Tap("Character 2");
  seat.Tap("Choose");
  seat.Wait(1);
  EXPECT_EQ(WhoFlies(), 2);
  PlayRound();
  Kill();
  OpenMorvane();
  EXPECT_EQ(WhoFlies(), 2);
}

TEST_F(HenChoice, ComesUpOnceAndThenShowsItsButton) {
  std::ofstream(folder + "/remote.json") << R"({"tutorials": {"tutorials_data": []}})";  // with all offers
  OpenMorvane();
  for (int round = 1; round <= 5; ++round) {
    PlayRound();
    ASSERT_EQ(seat.Sees("Pick your hen"), round == 3) << round;
    // The other rounds have nothing to close; after the third the choice has to be dismissed
    // before Play can be tapped again.
    if (round != 3) continue;
    seat.Tap("art/i-close");
    seat.Wait(1);
    EXPECT_TRUE(seat.Sees("Pick your hen here"));
  }
}

TEST_F(HenChoice, TakesTheNearestOfThoseThereAre) {
  OpenMorvane();
  CharacterManager& hens = *menu->characters;
  for (const auto& [index, shown, isNew] :
       {std::tuple{0, 0, false}, {9, 3, true}, {7, 3, false}, {-1, 0, true}, {0, 0, false}}) {
    // The reference is tested only after Select and is empty once its hen is gone. From 9 to 7
    // both end at 3, so the same hen has to stay.
    const Ref<BaseCharacter> before = hens.ActiveCharacter();
    hens.Select(index);
    EXPECT_EQ(hens.CurrentCharacterIndex(), shown) << index;
    EXPECT_EQ(hens.ActiveCharacter()->Data.Id, shown) << index;
    EXPECT_EQ(!before, isNew) << index;
  }
}

}  // namespace
}  // namespace gems

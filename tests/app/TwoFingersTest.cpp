/*
 * Plays four editions for a simulated minute each under random touches and compares stakes with
 * results after every frame. Touches go into the engine, the running game raises spending and
 * finish events, and the Ledger node counts both, so the test asks no game for its state. Each
 * edition gets its own app and its own Ledger.
 */
#include "app/PlayedApp.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlayEvents.h"

namespace gems {
namespace {

struct Ledger : TarvoBehaviour {
  int stakes = 0, results = 0;

  void OnEnable() override {
    Subscribe(&Ledger::OnSpent);
    Subscribe(&Ledger::OnFinished);
  }
  void OnSpent(const GemSpentEvent& spent) { stakes += spent.Place == EconomyPlace::Play; }
  void OnFinished(const FinishEvent&) { ++results; }
};

// Two fingers hammer on all buttons of a round at once, in any frame.
TEST(TwoFingersTest, EachStakeHasOneResult) {
  constexpr Vec2 kSpots[] = {{0, -676}, {214, -676}, {-306, -676}, {-259, -434}, {259, -434}};
  for (const char* edition : {"forge", "glendor", "dravik", "tembrik"}) {
    struct Played : PlayedApp {
      void TestBody() override {}
      using PlayedApp::SetUp;
    } played;
    played.SetUp();
    played.Open(edition);
    Engine& engine = played.app->engine;
    auto& ledger = engine.scene.root().AddChild("Ledger").Add<Ledger>();
    const int together = std::string_view(edition) == "tembrik" ? 25 : 1;  // arrows fly side by side
    Random random(7);
    for (int frame = 0; frame < 60 * 60; ++frame) {
      for (const int finger : {0, 1}) {
        // Whole must leave out its upper bound, since kSpots ends at index 4.
        const Vec2 at = kSpots[random.Whole(0, 5)];
        // Fingers are down for two frames of four, at a newly drawn spot each frame.
        frame % 4 < 2 ? engine.touch.Down(finger, at) : engine.touch.Up(finger, at);
      }
      engine.Frame(1.0 / 60);
      const int open = ledger.stakes - ledger.results;
      ASSERT_TRUE(open >= 0 && open <= together) << edition << ", frame " << frame;
    }
    EXPECT_GT(ledger.results, 0) << edition;
  }
}

}  // namespace
}  // namespace gems

#include <fstream>

#include "app/PlayedApp.h"

namespace gems {
namespace {

struct KilledStepsTest : PlayedApp {
  // The steps after the first `safe` ones fail.
  void SetRoad(const char* record, std::initializer_list<float> multipliers, int safe) {
    std::string steps;
    for (const float multiplier : multipliers) {
      if (!steps.empty()) steps += ",";
      steps += R"({"lane_by_risk": [{"multiplier": )" + std::to_string(multiplier) + R"(, "probability": )" +
               (safe-- > 0 ? "1" : "0") + "}]}";
    }
    SetRemote({{record, R"({"bets": [100], "finish_show_chance": 1, "roads": [{"chance_items": [)" + steps +
                            "]}]}"}});
  }
};

// Whoever loses his phone in the middle of a round gets what he could have taken at that moment: no more, and
// only once.
TEST_F(KilledStepsTest, WhatARoundWasWorthIsPaidAtTheNextStart) {
  // What is tapped, and how long the player waits then.
  using Moves = std::vector<std::pair<const char*, double>>;
  const std::initializer_list<float> kSword{1.09f, 1.23f, 1.4f, 1.6f, 1.81f},
      kTower{1.03f, 1.1f, 1.19f, 1.28f}, kTosses{1.92f, 3.84f, 7.68f, 15.36f, 30.72f};
  const struct {
    const char* moment;
    const char *edition, *record;
    std::initializer_list<float> road;
    int safe;
    Moves moves;
    int64_t pays;
  } kCases[] = {
      // clang-format off
      {"the panel makes room", "forge", "game_machine_model", kSword, 5, {{"Play", 0.1}}, 100},
      {"the panel makes room", "glendor", "glendor_model", kTower, 4, {{"Play", 0.1}}, 100},
      {"no call yet", "dravik", "dravik_model", kTosses, 5, {{"Play", 1}}, 100},
      {"the hammer of a good third blow is in the air", "forge", "game_machine_model", kSword, 3,
       {{"Play", 2}, {"Forge", 1.6}, {"Forge", 0.1}}, 140},
      {"that of a fatal fourth one is", "forge", "game_machine_model", kSword, 3,
       {{"Play", 2}, {"Forge", 1.6}, {"Forge", 1.6}, {"Forge", 0.1}}, 0},
      {"two floors stand", "glendor", "glendor_model", kTower, 2, {{"Play", 1.3}, {"Go", 1.3}}, 110},
      {"the third is missed, and a video offered", "glendor", "glendor_model", kTower, 2,
       {{"Play", 1.3}, {"Go", 1.3}, {"Go", 3}}, 0},
      {"the video was watched", "glendor", "glendor_model", kTower, 2,
       {{"Play", 1.3}, {"Go", 1.3}, {"Go", 3}, {"Watch a video", 6}}, 110},
      {"two right calls", "dravik", "dravik_model", kTosses, 5, {{"Play", 1}, {"Heads", 3.6}, {"Tails", 3.6}}, 384},
      // clang-format on
  };
  for (const auto& [moment, edition, record, road, safe, moves, pays] : kCases) {
    SetUp();
    SetRoad(record, road, safe);
    Open(edition);
    seat.Wait(10);  // until there are adverts
    for (const auto& [button, seconds] : moves) {
      seat.Tap(button);
      seat.Wait(seconds);
    }
    EXPECT_EQ(GemsAfterKills([&] { Open(edition); }), 1000 - 100 + pays) << edition << ": " << moment;
    TearDown();
  }
}

}  // namespace
}  // namespace gems

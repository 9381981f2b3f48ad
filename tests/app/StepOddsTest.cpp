/*
 * Simulated rounds are drawn straight from road records of the built-in configuration, with no
 * game opened. A case walks a fixed number of lanes at each of three risks, pays by the last lane
 * survived, and compares the average return per stake with 0.958. The seed is set once, so the
 * cases share one random sequence, and changing their order changes the numbers.
 */
#include "app/PlayedApp.h"
#include "frame/machines/LaneModel.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

struct Record {
  std::vector<RoadModel> Roads;
  void Visit(auto& f) { f("roads", Roads); }
};

// A hundred thousand rounds on roads of the built-in records, by who takes after so many steps. What
// they may stray by is 4.5 deviations.
TEST(StepOddsTest, AStakeIsWorthTheSameAtEveryRisk) {
  Engine engine{{}};
  Random::Default().Seed(1);
  constexpr struct {
    const char* file;
    int road, steps;
    float strays[3];
  } kCases[] = {
      {"forge/game_machine_model", 2, 10, {0.014f, 0.023f, 0.039f}},
      {"glendor/glendor_model", 0, 10, {0.014f, 0.023f, 0.039f}},
      {"dravik/dravik_model", 0, 1, {0.014f, 0.024f, 0.036f}},
      {"pollarn_model_v2", 2, 4, {0.008f, 0.011f, 0.017f}},
      {"pollarn_model_v2", 2, 16, {0.021f, 0.036f, 0.081f}},
  };
  for (const auto& [file, roadIndex, steps, strays] : kCases) {
    const auto record = FromJson<Record>(engine.resources.Read(Format("config/{0}.json", file)));
    const RoadModel& road = record.Roads.at(roadIndex);
    for (int risk = 0; risk < 3; ++risk) {
      constexpr int kRounds = 100'000, kBet = 100;
      int64_t paid = 0;
      for (int round = 0; round < kRounds; ++round) {
        int step = 0;
        while (step < steps && !road.LaneAt(step, risk).DrawDeath()) ++step;
        // A death leaves step below steps and pays nothing. A full walk is paid by its last lane
        // alone, index steps - 1, so the multipliers of the lanes before it are not added up.
        if (step == steps) paid += TimesTruncated(kBet, road.LaneAt(steps - 1, risk).Multiplier);
      }
      EXPECT_NEAR(static_cast<double>(paid) / kRounds / kBet, 0.958, strays[risk] + 0.0045f) << file << risk;
    }
  }
}

}  // namespace
}  // namespace gems

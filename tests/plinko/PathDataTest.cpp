/*
 * Checks the recorded chip paths shipped with the game, and checks the checker too. ShippedPaths
 * unpacks the recording, FindFaults must find nothing in it, and then one path at a time is
 * damaged to see that the matching fault is named.
 */
#include <gtest/gtest.h>

#include "platform/data/Compression.h"
#include "platform/data/Records.h"
#include "platform/data/Resources.h"
#include "plinko_paths/PathChecker.h"

namespace gems {
namespace {

const PathData& ShippedPaths() {
  // Unpacked and parsed at the first call only; the tests share the result and must copy before
  // changing it.
  static const PathData paths =
      FromJson<PathData>(BrotliDecompress(Resources({"resources"}).Read("Data/PathData")));
  return paths;
}

TEST(PlinkoPaths, EveryRecordedChipFallsWhereItShould) {
  // Compared with an empty list instead of asking for its size, so a failure prints the faults
  // themselves.
  EXPECT_EQ(FindFaults(ShippedPaths()), std::vector<std::string>{});
}

// The checker is what stands between a careless recording and the player, so it must see each kind of fault.
TEST(PlinkoPaths, DamagedPathsAreNoticed) {
  constexpr int kRows = 8, kSlot = 3;
  // The result is used at once, so the recording has to contain a board with 8 rows.
  const BoardPaths& good = *std::ranges::find(ShippedPaths().boards, kRows, &BoardPaths::rowCount);
  using Points = std::vector<Vec2>;
  struct Case {
    const char* fault;
    std::function<void(Points&)> damage;
  };
  const Case cases[] = {
      {"does not start at the spawner", [](Points& points) { points.erase(points.begin()); }},
      {"does not touch its own slot first and alone",
       [&](Points& points) { points = good.slots[kSlot + 1].paths[0].points; }},
      {"does not end inside its slot", [](Points& points) { points.back().x += 60; }},
      {"sinks into a peg",
       [](Points& points) {
         // Only x shrinks, which pulls the whole path towards the middle and into the pegs beside
         // it, while the heights stay right.
         for (Vec2& point : points) point.x *= 0.9f;
       }},
      {"bounces off nothing", [](Points& points) { points[5].x += 1; }},
      {"is no number", [](Points& points) { points[9].y = NAN; }},
      {"does not reach row 4",
       [](Points& points) { std::erase_if(points, [](Vec2 p) { return p.y < -500; }); }},
  };
  for (const Case& c : cases) {
    // A fresh copy for each case, or the damage of one would show up in the next.
    BoardPaths board = good;
    c.damage(board.slots[kSlot].paths[2].points);
    const std::vector<std::string> faults = FindFaults(board);
    // One damage must give one fault, even where it spoils several things, as a path cut off
    // halfway does. It also guards the access to the first entry below.
    ASSERT_EQ(faults.size(), 1u) << c.fault;
    EXPECT_NE(faults[0].find(c.fault), std::string::npos) << faults[0];
  }
}

}  // namespace
}  // namespace gems

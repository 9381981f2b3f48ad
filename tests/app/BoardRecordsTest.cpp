/*
 * Feeds small JSON records to the models of five board games and checks which ones FromJson
 * accepts. Lambdas put the records together from a few parts, so that a refused one differs from a
 * playable one in little more than the count or value under test. Refusal means an exception,
 * which IsPlayable turns into false.
 */
#include <gtest/gtest.h>

#include "games/board/dravik/DravikModel.h"
#include "games/board/forge/ForgeModel.h"
#include "games/board/glendor/GlendorModel.h"
#include "games/board/quistal/BubbleModel.h"
#include "games/board/tembrik/TembrikModel.h"
#include "platform/data/Records.h"

namespace gems {
namespace {

// The record itself is dropped, as only the throwing counts. Something thrown that is no
// std::exception would escape and fail the test.
template <typename Record>
bool IsPlayable(const std::string& json) {
  try {
    FromJson<Record>(json);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

// Repeats the item as a JSON list: Times(2, "5") gives [5,5], and a count of 0 gives an empty
// list.
std::string Times(int count, const std::string& item) {
  std::string list = "[";
  for (int i = 0; i < count; ++i) list += (i ? "," : "") + item;
  return list + "]";
}

// What could not be played, or would give gems away, is answered by the built-in record.
TEST(BoardRecordsTest, OnlyWhatCanBePlayedIsTaken) {
  // The text in bets opens a brace and leaves it open; roads, bubbles and target each end with the
  // one that closes it. That is why the row without bets has to add its own "{".
  const std::string lane = R"({"multiplier": 2, "probability": 0.5})", bets = R"({"bets": [10], )";
  const auto step = [&](int risks) { return R"({"lane_by_risk": )" + Times(risks, lane) + "}"; };
  const auto roads = [](int count, const std::string& steps) {
    return R"("roads": )" + Times(count, R"({"chance_items": )" + steps + "}") + "}";
  };
  // The most bubbles are fixed at 3, so a least of 4 contradicts it. The segment is the play count
  // from which it applies: with 5, a player who has not played yet would find none.
  const auto bubbles = [&](const char* least, const char* segment) {
    return bets + R"("phases": [{"threshold": 5}], "segments": [{"min_play_count": )" + segment +
           R"(, "models_by_risk": [{"boards": [{"bubbles": [{"multiplier": 9, "min_bubble_count": )" + least +
           R"(, "max_bubble_count": 3, "pop_probability": 0.1}]}]}]}]})";
  };
  // Each ring gets the same number of equal sectors. Three rings of ten are accepted, one more of
  // either is not.
  const auto target = [&](int rings, int sectors, const std::string& sector, const char* segment) {
    return bets + R"("segments": [{"min_play_count": )" + segment + R"(, "boards": [{"risks": [{"rings": )" +
           Times(rings, Times(sectors, sector)) + "}]}]}]}";
  };
  // The records are already read while this table is filled; the loop below only compares. Limits
  // differ by game: four roads are fine for ForgeModel, while DravikModel refuses a third. In "a
  // poorer floor" the second step has one risk where the first has two, and in "nothing to hit"
  // the sectors come without a probability.
  const struct {
    const char* about;
    bool isPlayable, expected;
  } kCases[] = {
      {"a sword", IsPlayable<ForgeModel>(bets + roads(4, Times(5, step(3)))), true},
      {"no bets", IsPlayable<ForgeModel>("{" + roads(1, Times(1, step(1)))), false},
      {"no roads", IsPlayable<ForgeModel>(bets + roads(0, "")), false},
      {"no steps", IsPlayable<ForgeModel>(bets + roads(1, "[]")), false},
      {"no risks", IsPlayable<ForgeModel>(bets + roads(1, Times(1, step(0)))), false},
      {"a fourth sword", IsPlayable<ForgeModel>(bets + roads(1, Times(1, step(4)))), false},
      {"a chance above 1",
       IsPlayable<ForgeModel>(bets + roads(1, R"([{"lane_by_risk": [{"probability": 2}]}])")), false},
      {"a tower", IsPlayable<GlendorModel>(bets + roads(1, Times(20, step(2)))), true},
      {"a poorer floor", IsPlayable<GlendorModel>(bets + roads(1, "[" + step(2) + "," + step(1) + "]")),
       false},
      {"an offer above 1",
       IsPlayable<GlendorModel>(bets + R"("finish_show_chance": 2, )" + roads(1, Times(1, step(1)))), false},
      {"two series", IsPlayable<DravikModel>(bets + roads(2, Times(5, step(3)))), true},
      {"a third one", IsPlayable<DravikModel>(bets + roads(3, Times(5, step(3)))), false},
      {"a bubble above all looks", IsPlayable<BubbleModel>(bubbles("3", "0")), true},
      {"more bubbles than at most", IsPlayable<BubbleModel>(bubbles("4", "0")), false},
      {"no first bubbles", IsPlayable<BubbleModel>(bubbles("3", "5")), false},
      {"a target", IsPlayable<TembrikModel>(target(3, 10, lane, "0")), true},
      {"a fourth ring", IsPlayable<TembrikModel>(target(4, 10, lane, "0")), false},
      {"an eleventh sector", IsPlayable<TembrikModel>(target(3, 11, lane, "0")), false},
      {"nothing to hit", IsPlayable<TembrikModel>(target(1, 2, R"({"multiplier": 2})", "0")), false},
      {"no first target", IsPlayable<TembrikModel>(target(1, 2, lane, "5")), false},
  };
  for (const auto& [about, isPlayable, expected] : kCases) EXPECT_EQ(isPlayable, expected) << about;
}

}  // namespace
}  // namespace gems

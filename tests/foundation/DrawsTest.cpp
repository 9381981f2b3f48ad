/*
 * Checks random draws that follow given weights and keep their place in the Store between runs of
 * the app. A sequence of outcomes is saved as JSON under a key, and each draw moves its position
 * on. Tests either plant such a record or let draws write one, then read the Store to see what was
 * kept. Restart renews the AppLocals while the Store stays, which is how a new run is played.
 */
#include <gtest/gtest.h>

#include <limits>

#include "foundation/draws/CachedRandomDistribution.h"
#include "platform/base/AppLocal.h"
#include "platform/base/Random.h"
#include "platform/data/Store.h"

namespace gems {
namespace {

using DistributorCreation::CreateCachedRandomDistribution;

struct DrawsTest : testing::Test {
  Store store;
  std::optional<AppLocals> locals{std::in_place};
  const std::vector<float> weights{0.5f, 0.3f, 0.2f};

  void Restart() {
    // The old locals must be gone before new ones are made, so reset comes before emplace.
    locals.reset();
    locals.emplace();
  }
  // Here i is the place drawn last, p the weights and s the outcomes. The next draw moves i from 2
  // to 3 and answers s[3], which is 1.
  static constexpr const char* kSaved = R"({"d":"{\"i\":2,\"p\":[0.5,0.3,0.2],\"s\":[0,2,0,1,0]}"})";
};

TEST_F(DrawsTest, ASavedSequenceGoesOnWhereItWas) {
  store.SetText("key", kSaved);
  auto draws = CreateCachedRandomDistribution(weights, 5, "key", 1);
  EXPECT_EQ(draws->GetValue(), 1);
  EXPECT_EQ(store.GetText("key"), R"({"d":"{\"i\":3,\"p\":[0.5,0.3,0.2],\"s\":[0,2,0,1,0]}"})");
  Restart();  // what was drawn does not come again
  auto afterRestart = CreateCachedRandomDistribution(weights, 5, "key", 1);
  EXPECT_EQ(afterRestart->GetValue(), 0);
  // The draw before used up s[4], the last of five, so this one begins a sequence at place 0.
  afterRestart->GetValue();
  EXPECT_NE(store.GetText("key").find(R"({\"i\":0,)"), std::string::npos);
}

TEST_F(DrawsTest, ASavedSequenceThatDoesNotFitIsForgotten) {
  struct Case {
    const char* why;
    std::string stored;
    int samples;
  };
  const Case cases[] = {
      {"other weights", R"({"d":"{\"i\":2,\"p\":[0.5,0.31,0.2],\"s\":[0,2,0,1,0]}"})", 5},
      {"too short", kSaved, 6},
      {"position outside", R"({"d":"{\"i\":5,\"p\":[0.5,0.3,0.2],\"s\":[0,2,0,1,0]}"})", 5},
      {"no outcome", R"({"d":"{\"i\":2,\"p\":[0.5,0.3,0.2],\"s\":[0,2,0,3,0]}"})", 5},
  };
  for (const Case& c : cases) {
    store.SetText("key", c.stored);
    auto draws = CreateCachedRandomDistribution(weights, c.samples, "key", 2);
    // Creating the distribution is enough to drop a record that does not fit; the draws below
    // write another.
    EXPECT_FALSE(store.Has("key")) << c.why;
    // Twice the length runs past the end of the first sequence into a second.
    for (int i = 0; i < 2 * c.samples; ++i) draws->GetValue();
    EXPECT_TRUE(store.Has("key")) << c.why;
    Restart();
  }
}

TEST_F(DrawsTest, OutcomesComeAsOftenAsTheirWeightsSay) {
  Random::Default().Seed(1);
  constexpr int kDraws = 200'000;
  std::vector<int> counts(3);
  // The missing tenth falls to the first outcome.
  auto draws = DistributorCreation::CreateRandomDistribution({0.4f, 0.3f, 0.2f}, 1000);
  for (int i = 0; i < kDraws; ++i) ++counts[draws->GetValue()];
  // A tolerance of 0.005 allows 1,000 draws either way out of 200,000.
  EXPECT_NEAR(counts[0] / double{kDraws}, 0.5, 0.005);
  EXPECT_NEAR(counts[1] / double{kDraws}, 0.3, 0.005);
  EXPECT_NEAR(counts[2] / double{kDraws}, 0.2, 0.005);
}

TEST_F(DrawsTest, ARecordCanNotAskForMoreThanTheMemoryHolds) {
  auto draws = CreateCachedRandomDistribution({0, 1}, std::numeric_limits<int>::max(), "key", 1);
  EXPECT_EQ(draws->GetValue(), 1);
  // Saving one outcome per requested sample would take billions of characters, so a short record
  // shows that the length was cut.
  EXPECT_LT(store.GetText("key").size(), 1'000'000u);
}

TEST_F(DrawsTest, PercentagesAreCountedInSinglePrecision) {
  CachedPercentDistribution percent("p");
  // As a double, 0.29f times 100 is 28.999999 and would be cut to 28; in float the product rounds
  // to 29, the number in the key.
  for (float probability : {0.29f, 0.57f}) percent.GetValue(probability);
  EXPECT_TRUE(store.Has("p_29") && store.Has("p_57"));
  // Less than one percent counts as 0 and a full hundred is certain, so neither leaves a record.
  EXPECT_EQ(percent.GetValue(0.0099f), 0);
  EXPECT_EQ(percent.GetValue(1.0f), 1);
  EXPECT_FALSE(store.Has("p_0") || store.Has("p_100"));
}

TEST_F(DrawsTest, OneOfManyKeepsItsPlaceUntilItsWeightsChange) {
  store.SetText("key", kSaved);
  MultipleCachedRandomDistribution draws;
  draws.AddDistribution(weights, 5, "key", 1);
  EXPECT_EQ(draws.GetValue("key"), 1);
  // Adding the same weights again does not start over: the draw continues with s[4], which is 0.
  draws.AddDistribution(weights, 5, "key", 1);
  EXPECT_EQ(draws.GetValue("key"), 0);
  draws.AddDistribution({0, 1}, 5, "key", 1);
  EXPECT_EQ(draws.GetValue("key"), 1);
  EXPECT_THROW(draws.AddDistribution({1}, 5, "other", 0), std::invalid_argument);
  EXPECT_THROW(draws.GetValue("other"), std::out_of_range);

  draws.Refresh();
  EXPECT_FALSE(store.Has("key"));
  EXPECT_THROW(draws.GetValue("key"), std::out_of_range);
}

}  // namespace
}  // namespace gems

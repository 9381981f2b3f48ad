#include <gtest/gtest.h>

#include "foundation/draws/CachedRandomDistribution.h"
#include "foundation/saving/PrefsUtils.h"

namespace gems {
namespace {

using DistributorCreation::CreateCachedRandomDistribution;

struct DrawsTest : testing::Test {
  Store store;
  const std::vector<float> weights{0.5f, 0.3f, 0.2f};
  static constexpr const char* kSaved = R"({"d":"{\"i\":2,\"p\":[0.5,0.3,0.2],\"s\":[0,2,0,1,0]}"})";
};

TEST_F(DrawsTest, ASavedSequenceGoesOnWhereItWas) {
  store.SetText("key", kSaved);
  auto draws = CreateCachedRandomDistribution(weights, 5, "key", 1);
  EXPECT_EQ(draws->GetValue(), 1);
  EXPECT_EQ(store.GetText("key"), R"({"d":"{\"i\":3,\"p\":[0.5,0.3,0.2],\"s\":[0,2,0,1,0]}"})");
  // The app dies here: what was drawn does not come again.
  auto afterRestart = CreateCachedRandomDistribution(weights, 5, "key", 1);
  EXPECT_EQ(afterRestart->GetValue(), 0);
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
      {"malformed", R"({"d":"{\"i\":"})", 5},
  };
  for (const Case& c : cases) {
    store.SetText("key", c.stored);
    CreateCachedRandomDistribution(weights, c.samples, "key", 1);
    EXPECT_FALSE(store.Has("key")) << c.why;
  }
}

TEST_F(DrawsTest, OutcomesComeAsOftenAsTheirWeightsSay) {
  Random::Default().Seed(1);
  constexpr int kDraws = 200'000;
  std::vector<int> counts(3);
  // The missing tenth falls to the first outcome.
  auto draws = DistributorCreation::CreateRandomDistribution({0.4f, 0.3f, 0.2f}, 1000);
  for (int i = 0; i < kDraws; ++i) ++counts[static_cast<size_t>(draws->GetValue())];
  EXPECT_NEAR(counts[0] / double{kDraws}, 0.5, 0.005);
  EXPECT_NEAR(counts[1] / double{kDraws}, 0.3, 0.005);
  EXPECT_NEAR(counts[2] / double{kDraws}, 0.2, 0.005);
}

TEST_F(DrawsTest, PercentagesAreCountedInSinglePrecision) {
  CachedPercentDistribution percent("p");
  for (float probability : {0.29f, 0.57f}) percent.GetValue(probability);
  EXPECT_TRUE(store.Has("p_29") && store.Has("p_57"));
  EXPECT_EQ(percent.GetValue(0.0099f), 0);
  EXPECT_EQ(percent.GetValue(1.0f), 1);
  EXPECT_FALSE(store.Has("p_0") || store.Has("p_100"));
}

TEST_F(DrawsTest, ValuesOfOlderVersionsAreReadAndRewritten) {
  store.SetInteger("int", 7);
  EXPECT_EQ(PrefsUtils::GetValue("int", 0), 7);
  EXPECT_EQ(store.GetText("int"), R"({"d":7})");
  store.SetInteger("flag", 0);
  EXPECT_FALSE(PrefsUtils::GetValue("flag", false));
  EXPECT_EQ(store.GetInteger("flag", 5), 0);  // left alone: it says no more than the default
  store.SetText("long", "12");
  EXPECT_EQ(PrefsUtils::GetValue("long", int64_t{0}), 12);
  store.SetText("list", "1,a,3");
  EXPECT_EQ(PrefsUtils::GetValue("list", std::vector<int>()), (std::vector<int>{1, 3}));
  store.SetText("text", "hello");
  EXPECT_EQ(PrefsUtils::GetValue("text", std::string()), "hello");
  EXPECT_EQ(store.GetText("text"), R"({"d":"hello"})");
}

}  // namespace
}  // namespace gems

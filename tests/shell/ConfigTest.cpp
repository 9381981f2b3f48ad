#include <gtest/gtest.h>

#include <functional>
#include <set>

#include "platform/base/Log.h"
#include "platform/data/Resources.h"
#include "shell/config/AutoPopupUserData.h"
#include "shell/config/BonusModel.h"
#include "shell/config/FeatureModels.h"
#include "shell/config/InAppProductList.h"
#include "shell/config/LobbyModels.h"
#include "shell/config/RemoteConfigValues.h"
#include "shell/config/RewardModels.h"
#include "shell/config/TutorialsConfig.h"
#include "shell/config/WheelModel.h"

namespace gems {
namespace {

template <typename T>
void ReadAs(const Json& value) {
  RemoteConfigValues::Convert(value, T());
}

// The keys that the shell reads. A game's own record is read by that game's tests.
const std::map<std::string, void (*)(const Json&), std::less<>> kTypes = {
    {"ads_config", ReadAs<Json>},
    {"auto_lb", ReadAs<std::vector<AutoPopupUserData>>},
    {"board_features_reset_interval", ReadAs<int64_t>},
    {"bonus_model_v2", ReadAs<BonusModel>},
    {"character", ReadAs<int>},
    {"control_group_design", ReadAs<int>},
    {"daily_reward_model", ReadAs<DailyRewardModel>},
    {"download_app_url", ReadAs<std::string>},
    {"endless_chain_model", ReadAs<EndlessChainModel>},
    {"fortune_wheel", ReadAs<WheelModel>},
    {"free_balls_model", ReadAs<FreeBallsModel>},
    {"freeze_model", ReadAs<TimedFeatureModel>},
    {"golden_goal_model", ReadAs<TimedFeatureModel>},
    {"hyper_drive_model", ReadAs<HyperDriveModel>},
    {"iap_products", ReadAs<InAppProductList>},
    {"insuffient_balance", ReadAs<InsufficientBalanceConfigModel>},
    {"is_auto_ad_enabled", ReadAs<bool>},
    {"jackpot_model", ReadAs<JackpotModel>},
    {"level_models", ReadAs<std::vector<UserLevelModel>>},
    {"lucky_chest_model", ReadAs<LuckyChestModel>},
    {"main_menu_rewarded_video_reward", ReadAs<int>},
    {"more_apps_model", ReadAs<MoreAppsModel>},
    {"multi_select_model", ReadAs<AutoPopupPlayCountFeatureModel>},
    {"multiply_gate_model", ReadAs<MultiplyGateModel>},
    {"pelmar_experience", ReadAs<int>},
    {"privacy_policy", ReadAs<std::string>},
    {"rate_us", ReadAs<std::string>},
    {"rating", ReadAs<RatingDataModel>},
    {"remove_cup_model", ReadAs<AutoPopupPlayCountFeatureModel>},
    {"rewarded_play_model", ReadAs<RewardedPlayModel>},
    {"shield_model", ReadAs<ShieldModel>},
    {"special_wheel", ReadAs<WheelModel>},
    {"starting_chip", ReadAs<int64_t>},
    {"streak_bar_model", ReadAs<StreakBarModel>},
    {"terms_of_use", ReadAs<std::string>},
    {"tutorials", ReadAs<TutorialsConfig>},
};

struct BuiltInConfiguration : testing::Test {
  const Resources resources{{"resources"}};

  template <typename T>
  T Read(std::string_view key) const {
    return FromJson<T>(resources.Read("config/" + std::string(key)));
  }
};

TEST_F(BuiltInConfiguration, EveryFileReadsAsItsRecord) {
  for (const std::string& path : resources.List("config")) {
    const std::string key = path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1);
    const auto type = kTypes.find(key);
    const Json value = Json::Parse(resources.Read(path));
    EXPECT_NO_THROW(if (type != kTypes.end()) type->second(value)) << path;
  }
}

// What the player would lose: a wheel that can't show its chances, a chest that fails in debt, a purchase
// that nobody can make.
TEST_F(BuiltInConfiguration, FitsTogether) {
  for (const char* key : {"fortune_wheel", "special_wheel"}) {
    const auto wheel = Read<WheelModel>(key);
    std::set<int64_t> rewards;
    for (const auto& slice : wheel.Items) rewards.insert(slice.Reward.Value);
    EXPECT_EQ(rewards.size(), wheel.Items.size()) << key;
    EXPECT_NO_THROW(wheel.Run()) << key;
  }

  constexpr int64_t kInDebt = -1'000'000;
  const auto chain = Read<EndlessChainModel>("endless_chain_model");
  EXPECT_TRUE(FindSegmentForBalance(Read<DailyRewardModel>("daily_reward_model").Segments, kInDebt));
  EXPECT_TRUE(FindSegmentForBalance(Read<LuckyChestModel>("lucky_chest_model").Segments, kInDebt));
  EXPECT_TRUE(FindSegmentForBalance(Read<RewardedPlayModel>("rewarded_play_model").Segments, kInDebt));
  EXPECT_TRUE(FindSegmentForBalance(chain.Segments, kInDebt));

  const auto products = Read<InAppProductList>("iap_products");
  EXPECT_FALSE(products.GetProductsByPlace(ProductPlaces::special_wheel).empty());
  for (const auto& segment : chain.Segments) {
    for (const auto& step : segment.Steps) {
      if (step.ClaimType == ClaimType::Purchase) EXPECT_TRUE(products.GetProductById(step.ProductId));
    }
  }
}

TEST_F(BuiltInConfiguration, AnEditionsOwnFilesGoFirst) {
  const RemoteConfigValues shared{.builtIn = std::make_shared<RemoteConfigValues::Map>(
                                      RemoteConfigValues::ReadBuiltIn(resources, "limbo"))};
  const RemoteConfigValues own{.builtIn = std::make_shared<RemoteConfigValues::Map>(
                                   RemoteConfigValues::ReadBuiltIn(resources, "brennel"))};
  EXPECT_FALSE(shared.Get("freeze_model", TimedFeatureModel()).Enabled);
  EXPECT_TRUE(own.Get("freeze_model", TimedFeatureModel()).Enabled);
  EXPECT_EQ(own.Get("starting_chip", 0), 1000);
}

}  // namespace
}  // namespace gems

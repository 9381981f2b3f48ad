#pragma once

#include <any>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "foundation/components/ScriptableSingletonRuntime.h"
#include "platform/base/Guard.h"
#include "platform/tasks/Task.h"
#include "shell/config/AutoPopupUserData.h"
#include "shell/config/BonusModel.h"
#include "shell/config/FeatureModels.h"
#include "shell/config/GameKind.h"
#include "shell/config/InAppProductList.h"
#include "shell/config/LobbyModels.h"
#include "shell/config/RewardModels.h"
#include "shell/config/TutorialsConfig.h"
#include "shell/config/WheelModel.h"

namespace gems {

class RemoteConfigValues;

// The app store that a build is made for.
enum class StoreType : int {
  AmazonStore = 1,
  AppleStore = 8,
  GooglePlay = 11,
  FacebookStore = 17,
  WindowsStore = 20,
  AppGallery = 21,
};

// Of the service that learns which advert brought a player. Its tokens belong to a build, not to the code.
struct AttributionBuildConfigs {
  std::string AppToken;
  std::string LogPurchase;  // token of the event for a purchase
  // Under which names advert revenue is reported.
  std::string AdPlatform, AdRevenueSource;

  void Visit(auto& f) {
    f("app_token", AppToken);
    f("log_purchase", LogPurchase);
    f("ad_platform", AdPlatform);
    f("ad_revenue_source", AdRevenueSource);
  }
};

// By what the game and its features are tuned, as one load found it. What the configuration lacks is an empty
// record: the feature is off.
struct GameRecords {
  std::any machineModel;
  std::string machineJson;  // from which that was read

  int PelmarExperience = 0;  // that a round brings; in some games a chip, a hit or a spin
  int64_t BoardFeaturesResetIntervalMs = INT64_MAX;
  std::string DownloadAppUrl;
  int MainMenuRewardedVideoReward = 0;
  RatingDataModel Rating;
  InsufficientBalanceConfigModel InsufficientBalance;
  gems::MoreAppsModel MoreAppsModel;
  LuckyChestModel LuckyChest;
  WheelModel FortuneWheel;
  WheelModel SpecialWheel;
  std::vector<UserLevelModel> Levels;
  InAppProductList ProductList;
  gems::EndlessChainModel EndlessChainModel;
  gems::DailyRewardModel DailyRewardModel;
  gems::TutorialsConfig TutorialsConfig;
  gems::ShieldModel ShieldModel;
  int Character = 0;
  bool IsRewardedLockClickable = false;
  gems::FreeBallsModel FreeBallsModel;
  int ControlGroupDesign = 0;
  gems::MultiplyGateModel MultiplyGateModel;
  gems::JackpotModel JackpotModel;
  gems::HyperDriveModel HyperDriveModel;
  AutoPopupPlayCountFeatureModel RemoveCupModel;
  AutoPopupPlayCountFeatureModel MultiSelectModel;
  gems::StreakBarModel StreakBarModel;
  TimedFeatureModel FreezeModel;
  TimedFeatureModel GoldenGoalModel;
  gems::BonusModel BonusModel;
  // The only ones that change later: they note when they were last shown.
  mutable std::vector<AutoPopupUserData> AutoLB;

  std::vector<ProductItem> MainMenuRewardedVideoRewardAsProduct() const {
    return {{ProductType::Gem, MainMenuRewardedVideoReward}};
  }

  // The record of the edition's game, by its own type.
  template <typename Model>
  const Model& MachineModel() const {
    if (const Model* record = std::any_cast<Model>(&machineModel)) return *record;
    throw std::logic_error("The game's record is no " + TypeName(typeid(Model)) + " but " +
                           (machineModel.has_value() ? TypeName(machineModel.type()) : "missing"));
  }
};

// What the build is made for, and the records loaded for it: Configs()->FortuneWheel.Run().
//
// They are loaded at the start and once more when the remote values have arrived, in the middle of the game.
// The older records stay until the app ends, so whoever still works with one may go on.
class GameConfigs : public ScriptableSingletonRuntime<GameConfigs> {
 public:
  static constexpr std::string_view ScriptablePath = "GameConfigs";

  gems::TarvoApp TarvoApp = gems::TarvoApp::Plinko;
  StoreType Store = StoreType::GooglePlay;
  AttributionBuildConfigs Attribution;
  int ContentDataVersion = 0;
  // All that the program holds; the edition plays one of them.
  std::vector<GameKind> Games;

  // Where the content of this build's version lies.
  std::string ContentCatalogUrl() const;
  // An empty address changes nothing.
  void SetContentCatalogUrl(std::string_view address);

  const GameKind& GetMachine() const;

  // Announces a changed record of the game with MachineConfigChangedEvent.
  Task<> Load();
  // Once the remote values have arrived; ends with RemoteConfigSyncedEvent.
  Task<> ReloadFromRemote();
  // Keeps when the automatic popups were last shown.
  void Save() const;

  const GameRecords* operator->() const { return _loaded.back().get(); }

  void Visit(auto& f) {
    f("edition", TarvoApp);
    f("store", Store);
    f("attribution", Attribution);
    f("content_catalog_url", _contentCatalogUrl);
    f("content_data_version", ContentDataVersion);
  }

 private:
  std::string _contentCatalogUrl;
  std::vector<std::shared_ptr<const GameRecords>> _loaded{std::make_shared<const GameRecords>()};
};

}  // namespace gems

/*
 * Makes the shared popups known by name, so that they can be built when they are asked for. A
 * table pairs names with build functions, and a loop registers them as templates under a common
 * path. No popup is built here.
 */
#include "app/Popups.h"

#include "features/daily_reward/DailyRewardMenu.h"
#include "features/endless_chain/EndlessChainMenu.h"
#include "features/leaderboard/LeaderboardMenu.h"
#include "features/wheels/Wheels.h"
#include "frame/popups/CharacterSelection.h"
#include "frame/popups/LevelUp.h"
#include "frame/popups/LuckyChest.h"
#include "frame/popups/ResultMenu.h"
#include "frame/popups/RewardCollect.h"
#include "frame/screens/FinishMenu.h"
#include "frame/screens/InfoBox.h"
#include "frame/screens/InsufficientBalanceMenu.h"
#include "frame/screens/LoadingMenu.h"
#include "frame/screens/MoreAppsMenu.h"
#include "frame/screens/RatingMenu.h"
#include "frame/screens/SettingsMenu.h"
#include "frame/screens/StoreMenu.h"
#include "platform/objects/Templates.h"

namespace gems {

void RegisterPopups() {
  // The names are half of a lookup key, so a changed one must change wherever it is asked for.
  // They needn't match the function: "FortuneWheel" is built by BuildWheels.
  const std::pair<const char*, void (*)(Node&)> popups[] = {
      {"CharacterSelection", BuildCharacterSelection},
      {"DailyReward", BuildDailyReward},
      {"EndlessChain", BuildEndlessChain},
      {"Finish", BuildFinish},
      {"FortuneWheel", BuildWheels},
      {"InfoBox", BuildInfoBox},
      {"InsufficientBalance", BuildInsufficientBalance},
      {"Leaderboard", BuildLeaderboard},
      {"LevelUp", BuildLevelUp},
      {"Loading", BuildLoading},
      {"LuckyChest", BuildLuckyChest},
      {"MoreApps", BuildMoreApps},
      {"Rating", BuildRating},
      {"RemoveAds", BuildRemoveAds},
      {"Result", BuildResultMenu},
      {"RewardCollect", BuildRewardCollect},
      {"Settings", BuildSettings},
      {"Store", BuildStore},
  };
  // "Store" becomes "Prefabs/Menu/Store", for example.
  for (const auto& [name, build] : popups)
    Templates::Get().Register(std::string("Prefabs/Menu/") + name, build);
}

}  // namespace gems

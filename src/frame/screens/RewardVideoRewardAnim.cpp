/*
 * Swaps the text between the word for free and the reward's amount, starting with the word after a
 * first wait of three seconds.
 */
#include "frame/screens/RewardVideoRewardAnim.h"

#include "foundation/util/StringUtils.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

Routine RewardVideoRewardAnim::ChangeText() {
  for (bool isFree = true;; isFree = !isFree) {
    co_yield 3s;
    rewardText->SetText(isFree ? Localized("MAIN.REWARDED.FREE")
                               : StringUtils::ToDotNumber(Configs()->MainMenuRewardedVideoReward));
  }
}

}  // namespace gems

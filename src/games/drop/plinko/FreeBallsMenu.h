#pragma once

#include "frame/popups/BaseRewardedFeatureMenu.h"

namespace gems {

// Offers chips that cost nothing, for a video.
class FreeBallsMenu : public BaseRewardedFeatureMenu {
 public:
  gems::MenuType MenuType() const override { return gems::MenuType::FreeBalls; }

 protected:
  LocalizedString Description() override;
  void OnRewardedCompleted(const RewardedVideoShowCompleteArgs& show) override;
};

void BuildFreeBalls(Node& screen);

}  // namespace gems

#pragma once

#include "frame/popups/BaseRewardedFeatureMenu.h"

namespace gems {

// Offers gems for a video to who can't pay the bet.
class InsufficientBalanceMenu : public BaseRewardedFeatureMenu {
 public:
  gems::MenuType MenuType() const override { return gems::MenuType::InsufficientBalance; }

 protected:
  LocalizedString Description() override;
};

void BuildInsufficientBalance(Node& screen);

}  // namespace gems

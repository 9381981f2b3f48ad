#pragma once

#include "frame/features/BaseTimedButton.h"

namespace gems {

// The way to the chain. It counts down how long that is open, and is away while the chain rests.
class EndlessChainButton : public BaseTimedButton {
 public:
  MenuType TargetMenu() const override { return MenuType::EndlessChain; }

 protected:
  void UpdateVisibility() override;
  void OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update) override;
};

void BuildEndlessChainButton(Node& node);

}  // namespace gems

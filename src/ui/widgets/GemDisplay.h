#pragma once

#include "ui/theme/Theme.h"
#include "ui/widgets/BaseResourceDisplay.h"

namespace gems {

// The player's gems, with a way to the store.
class GemDisplay : public BaseResourceDisplay {
 public:
  int64_t ResourceValue() const override;
  void OnBuyChipButtonClicked();
};

GemDisplay& AddGemDisplay(Node& parent);
// Only the gems: for popups, over the place of the one that they dim.
GemDisplay& AddPopupBalance(Node& parent, const Place& place = Spots::Balance);

}  // namespace gems

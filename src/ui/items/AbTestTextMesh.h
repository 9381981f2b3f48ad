#pragma once

#include "ui/items/AbTestItem.h"
#include "ui/widgets/ConfigByState.h"

namespace gems {

// Writes its texts in the lettering of the player's group.
class AbTestTextMesh : public BaseAbTestItem {
 public:
  ConfigByState<AbTestUiState, TextMeshConfig> states;
  std::vector<Ref<Text>> items;

  void Apply() override { states.UpdateItems(StateByConfig(), items); }
};

}  // namespace gems

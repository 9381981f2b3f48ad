#pragma once

#include <utility>
#include <vector>

#include "foundation/pooling/ObjectPool.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/Text.h"
#include "ui/menus/UserInterface.h"

namespace gems {

// What a wheel may pay, and how likely that is.
class ChanceInfoListItem : public TarvoBehaviour {
 public:
  Ref<Text> amountText, chanceText;
  Ref<Panel> backgroundImage;

  void SetData(int index, int64_t amount, float chance);
};

// Lists the chances of a wheel. It is no screen of its own: the wheel shows it, and its close button hides
// it.
class ChanceInfoPanel : public UserInterface {
 public:
  struct Args {
    std::vector<std::pair<int64_t, float>> ChancesByAmount;  // in percent, in the order of the list
  };

  Ref<ChanceInfoListItem> listItemTemplate;
  Ref<Node> contentParent;

  void OnCreate() override;
  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;

 private:
  void PopulateList();

  Args _args;
  ObjectPool<ChanceInfoListItem> _pool;
};

// Fills the node's parent, over everything else there.
void BuildChanceInfoPanel(Node& panel);

}  // namespace gems

#pragma once

#include "frame/screens/MoreAppsItem.h"
#include "ui/menus/BaseMenu.h"
#include "ui/widgets/ScrollPagingPreview.h"

namespace gems {

// Other games of the same makers, one a page.
class MoreAppsMenu : public BaseMenu {
 public:
  Ref<ScrollPaging> scrollPaging;
  Ref<ScrollPagingPreview> dots;
  Ref<MoreAppsItem> moreAppsItemTemplate;
  Ref<Node> comingSoon;  // while there are none

  gems::MenuType MenuType() const override { return gems::MenuType::MoreApps; }
  void OnAfterShow(const MenuParam& param) override;
  void OnUpdate() override { dots->ChangePageAnim(); }

 private:
  Task<> SetupAsync();

  bool _isSetUp = false;
};

void BuildMoreApps(Node& screen);

}  // namespace gems

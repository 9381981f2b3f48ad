#pragma once

#include "frame/popups/BaseRewardedFeatureMenu.h"

namespace gems {

// A second chance for a round that is about to be lost. The game hears exactly one answer, also when the
// player leaves some other way.
class FinishMenu : public BaseRewardedFeatureMenu {
 public:
  struct Args : BaseRewardedFeatureMenu::Args {
    std::function<void(Node&)> IconTemplate;  // builds the picture; may be missing
    LocalizedString Description;
  };

  Ref<Node> templateParent;

  gems::MenuType MenuType() const override { return gems::MenuType::Finish; }
  void OnBeforeShow(const MenuParam& param) override;
  void OnBeforeHide() override;

 protected:
  LocalizedString Description() override { return _description; }

 private:
  LocalizedString _description;
};

void BuildFinish(Node& screen);

}  // namespace gems

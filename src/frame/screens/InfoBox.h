#pragma once

#include "frame/screens/HeaderLocalizedEvent.h"
#include "platform/canvas/Image.h"
#include "ui/menus/BaseMenu.h"
#include "ui/menus/InfoBoxArgs.h"

namespace gems {

// Asks the player one thing, whatever it is. The first answer counts: there is time for a second press while
// the box leaves.
class InfoBox : public BaseMenu {
 public:
  Ref<LocalizedText> descriptionLocalizeEvent, acceptButtonLocalizeEvent, rejectButtonLocalizeEvent;
  Ref<Image> bodyImage, rewardedIcon;
  Ref<Node> rejectButton;  // not there when nothing is to be rejected

  void OnAcceptBtnClicked() { Answer(_args.OnAccepted); }
  void OnRejectBtnClicked() { Answer(_args.OnRejected); }

  gems::MenuType MenuType() const override { return gems::MenuType::InfoBox; }
  void OnCreate() override { _headerLocalizedEvent = GetInChildren<HeaderLocalizedEvent>(true); }
  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;

 private:
  void Answer(const std::function<void()>& callback);

  InfoBoxArgs _args;
  Ref<HeaderLocalizedEvent> _headerLocalizedEvent;
  bool _isAnswered = false;
};

void BuildInfoBox(Node& screen);

}  // namespace gems

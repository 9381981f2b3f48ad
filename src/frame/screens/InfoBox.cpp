/*
 * Shows a question whose texts, picture and callbacks come with the menu's parameter. OnBeforeShow
 * keeps a copy of them, OnAfterShow fills the widgets from it, and both buttons end in Answer,
 * which closes the box and runs the callback that belongs to the press. BuildInfoBox makes the
 * widgets once, and each showing sets them anew.
 */
#include "frame/screens/InfoBox.h"

#include <stdexcept>
#include <utility>

#include "frame/screens/Host.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"

namespace gems {

void InfoBox::OnBeforeShow(const MenuParam& param) {
  const auto* args = param.As<InfoBoxArgs>();
  // Checked before anything changes, so a wrong parameter leaves the last arguments as they were.
  if (!args) throw std::invalid_argument("param must be Args");
  BaseMenu::OnBeforeShow(param);
  _args = *args;
  // Has to be cleared for each showing, or a box shown a second time would take no answer.
  _isAnswered = false;
}

void InfoBox::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  const auto text = [](const std::string& key) { return LocalizationUtils::GetStringReference(key); };
  _headerLocalizedEvent->SetTitle(text(_args.TitleKey));
  descriptionLocalizeEvent->Show({_args.DescriptionKey, _args.DescriptionArgs});
  acceptButtonLocalizeEvent->Show(text(_args.AcceptKey));
  const LocalizedString reject = text(_args.RejectKey);
  rejectButtonLocalizeEvent->Show(reject);
  // An empty reject text makes a box with one answer, such as a plain notice.
  rejectButton->SetActive(!reject.Text().empty());

  bodyImage->sprite = _args.BodyImage;
  bodyImage->node().SetActive(static_cast<bool>(_args.BodyImage));
  rewardedIcon->node().SetActive(_args.RewardedIconEnabled);
}

// The way back is asked for first, so that a screen that the callback opens comes after it.
void InfoBox::Answer(const std::function<void()>& callback) {
  // Sets the flag and tests its old value in one step: the first press gets false and goes on, a
  // second one gets true and ends here.
  if (std::exchange(_isAnswered, true)) return;
  ReturnPreviousMenu();
  // Either callback may be left empty; the box then just closes.
  if (callback) callback();
}

// --- The screen

void BuildInfoBox(Node& screen) {
  auto& box = screen.Add<InfoBox>();
  Node& card = Popup(screen);
  AddHostLookingOver(screen, card);
  AddHeader(card);
  box.descriptionLocalizeEvent = Paragraph(card).node().Add<LocalizedText>();
  box.bodyImage = card.AddChild("Picture", Place{.size = {700, 300}}).Add<Image>();
  box.bodyImage->preserveAspect = true;

  // The words on both buttons are replaced in OnAfterShow, which also decides whether the video
  // icon is seen.
  auto& accept = Primary(card, Spots::MainAnswer, {.icon = "art/i-video", .label = "Accept"});
  accept.onClick.Add(box, &InfoBox::OnAcceptBtnClicked);
  box.acceptButtonLocalizeEvent = LookOf(accept).label->node().Add<LocalizedText>();
  box.rewardedIcon = LookOf(accept).icon;
  auto& reject = Plain(card, Spots::OtherAnswer, "Reject");
  reject.onClick.Add(box, &InfoBox::OnRejectBtnClicked);
  box.rejectButton = reject.node();
  box.rejectButtonLocalizeEvent = LookOf(reject).label->node().Add<LocalizedText>();
  ComeAndGo(box, card);
}

}  // namespace gems

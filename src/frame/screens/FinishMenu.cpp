/*
 * Offers a second chance with a description and a picture that the game may supply, and reports a
 * refusal when the menu hides unanswered.
 */
#include "frame/screens/FinishMenu.h"

#include <stdexcept>

#include "frame/screens/OfferSheet.h"
#include "ui/theme/Glow.h"

namespace gems {

void FinishMenu::OnBeforeShow(const MenuParam& param) {
  const auto* args = param.As<Args>();
  if (!args) throw std::invalid_argument("param must be Args");
  BaseRewardedFeatureMenu::OnBeforeShow(param);
  latestArgs = *args;
  _description = args->Description;
  // Comes before the check for a template, or a showing without one would keep the last picture.
  templateParent->DestroyChildren();
  if (args->IconTemplate) templateParent->Build("Icon", args->IconTemplate);
}

void FinishMenu::OnBeforeHide() {
  BaseRewardedFeatureMenu::OnBeforeHide();
  // OnRejected depends on Answer, so that no refusal follows another answer.
  if (Answer() && latestArgs.OnRejected) latestArgs.OnRejected();
}

void BuildFinish(Node& screen) {
  auto& menu = screen.Add<FinishMenu>();
  Node& picture = AddOfferSheet(screen, menu, AdPlaces::pollarn_respawn);
  AddWarmth(picture, Place::Center({0, -40}, {1100, 1100}));
  menu.templateParent = picture.AddChild("Icons", Place::Center({0, -40}, {560, 560}));
}

}  // namespace gems

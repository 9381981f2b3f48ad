/*
 * Opens a card by lifting its targets, showing the background and fading the card in; closing
 * undoes the lifts.
 */
#include "frame/controls/BaseOfPopover.h"

#include "platform/canvas/Graphic.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Theme.h"

namespace gems {

void BaseOfPopover::Show() {
  // A second call would lift the targets twice and start the fade again.
  if (IsOnScreen()) return;
  for (const Ref<Node>& target : sortingTargets) _lifted.emplace_back(*target, "Popover", 5);
  background->SetActive(true);
  node().SetActive(true);
  Tween::Fade(node().GetOrAdd<CanvasGroup>(), 1, Pace::Enter).From(0).Unscaled();
}

void BaseOfPopover::Hide() {
  node().SetActive(false);
  background->SetActive(false);
  _lifted.clear();
}

// Also when the whole screen is switched off.
void BaseOfPopover::OnDisable() {
  if (!Scene::Get().quitting()) Hide();
}

}  // namespace gems

/*
 * Switches two fades in every late update: neither for a list that fits its viewport, else by the
 * normalized position, which is 1 at the top.
 */
#include "ui/widgets/FadedVerticalScrollView.h"

namespace gems {

void FadedVerticalScrollView::OnLateUpdate() {
  const bool goesOn = scrollRect->content->Height() > scrollRect->viewport().Height();
  const float position = scrollRect->NormalizedPosition().y;
  fadeTop->SetActive(goesOn && position < 1 - topFadeOffset);
  fadeBottom->SetActive(goesOn && position > 2 * bottomFadeOffset);
}

}  // namespace gems

#include "ui/widgets/FadedVerticalScrollView.h"

namespace gems {

void FadedVerticalScrollView::OnEnable() {
  scrollRect->onScrolled.Add(*this, &FadedVerticalScrollView::OnScrolled);
  OnScrolled(scrollRect->NormalizedPosition());
}

void FadedVerticalScrollView::OnDisable() {
  if (scrollRect) scrollRect->onScrolled.Remove(*this, &FadedVerticalScrollView::OnScrolled);
}

void FadedVerticalScrollView::OnScrolled(Vec2 position) {
  const bool goesOn = scrollRect->content->Height() > scrollRect->viewport().Height();
  fadeTop->SetActive(goesOn && position.y < 1 - topFadeOffset);
  fadeBottom->SetActive(goesOn && position.y > 2 * bottomFadeOffset);
}

}  // namespace gems

/*
 * Compares the player's row with the window in each late update and fades the pinned copy in or
 * out when the answer changes.
 */
#include "ui/widgets/StickyUserRow.h"

namespace gems {

void StickyUserRow::OnCreate() {
  pinnedRow->SetActive(false);
  pinnedRow->GetOrAdd<CanvasGroup>().alpha = 0;
}

void StickyUserRow::OnLateUpdate() {
  if (!userRow) return;
  const Node& window = scrollRect->viewport();
  // The row's top edge decides, so a row that is still partly above that level needs no copy.
  SetPinnedVisible(userRow->RectIn(window).max.y < window.LocalRect().min.y + bottomOffset);
}

void StickyUserRow::SetPinnedVisible(bool visible) {
  // Otherwise the fade would start anew each frame.
  if (std::exchange(_pinnedVisible, visible) == visible) return;
  if (visible) pinnedRow->SetActive(true);
  const Ref<CanvasGroup> group = pinnedRow->Get<CanvasGroup>();
  KillTweens(group);
  Tween::Fade(group, visible ? 1 : 0, fadeDuration, Ease::Linear)
      .Unscaled()
      .OnComplete({*this, [this] { pinnedRow->SetActive(_pinnedVisible); }});
}

void StickyUserRow::ScrollToUserBottom(float extraOffset) {
  if (!userRow) return;
  const Node& content = *scrollRect->content;
  const float window = scrollRect->viewport().Height(), hidden = content.Height() - window;
  // With content 1000, window 400, row bottom at 700 and offset 20, 320 of 600 are passed:
  // position 0.47, where 1 is the top.
  const float passed = content.LocalRect().max.y - userRow->RectIn(content).min.y + extraOffset - window;
  scrollRect->SetNormalizedY(hidden > 0 ? 1 - Clamp01(passed / hidden) : 1);
}

}  // namespace gems

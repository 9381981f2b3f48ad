/*
 * Opens the options in a popover that fits its content, and closes it on a choice or a successful
 * video; after a failed one it stays open.
 */
#include "frame/selection/UnfoldingSelector.h"

#include "foundation/layout/RectTransformUtils.h"

namespace gems {

void UnfoldingSelector::Unfold() {
  popover->Show();
  RefreshLayout(popover->node());
  Node& card = popover->node();
  // A card of 500 with a viewport of 460 has a frame of 40: content of 300 makes it 340 high, and
  // content above 600 scrolls at a maxHeight of 640.
  const float frame = card.Height() - scrollRect->viewport().Height();
  card.SetSize({card.Width(), std::min(maxHeight, scrollRect->content->Height() + frame)});

  const auto selected = static_cast<size_t>(SelectedIndex());
  if (selected >= items().size()) return;
  RectTransformUtils::ScrollToItem(*scrollRect, items()[selected]->node(),
                                   {.offset = 85, .reverseArrangement = true});
}

void UnfoldingSelector::Choose(int index) {
  Fold();
  ButtonGroupSelector::Choose(index);
}

void UnfoldingSelector::OnRewardedVideoEnded(bool isSuccess) {
  if (isSuccess) Fold();
}

}  // namespace gems

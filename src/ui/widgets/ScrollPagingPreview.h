#pragma once

#include <vector>

#include "ui/widgets/PreviewItem.h"
#include "ui/widgets/ScrollPaging.h"

namespace gems {

// A dot for each page, and arrows to the pages beside the current one.
class ScrollPagingPreview : public Component {
 public:
  Ref<ScrollPaging> scrollPaging = Get<ScrollPaging>();
  bool isPreviewClickable = false;
  Ref<Node> previewItem, itemParent;
  Ref<Node> leftBtn, rightBtn;              // may be missing
  bool canChangePageOnExtremities = false;  // the arrows lead round

  // -1 or 1; bound to the arrows.
  void ChangePageButtonClick(int direction);
  // Turns the pages by itself, unless the player has just done so.
  void ChangePageAnim();

  void OnCreate() override;

 private:
  void UpdatePreview(int currentPage, int totalPage);
  bool CanTurn(int direction) const;
  void Turn(int direction);

  std::vector<Ref<PreviewItem>> _dots, _shownDots;
  float _lastChangeTime;
};

// Below the pages, in the middle of its place.
ScrollPagingPreview& AddPageDots(Node& parent, const Place& place, ScrollPaging& pages);

}  // namespace gems

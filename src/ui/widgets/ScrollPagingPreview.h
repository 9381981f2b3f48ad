#pragma once

#include <vector>

#include "platform/controls/Button.h"
#include "ui/widgets/ScrollPaging.h"

namespace gems {

// The dot of one page.
class PreviewItem : public Component {
 public:
  Ref<Node> selected, deselected;  // its looks

  void SetSelected(bool isSelected) {
    selected->SetActive(isSelected);
    deselected->SetActive(!isSelected);
  }
  Button& GetButtonComponent() { return node().GetOrAdd<Button>(); }
};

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
  // Every frame: turns to the next page when nothing has turned for a while, and from the last to the first.
  void ChangePageAnim();

  void OnCreate() override;

 private:
  void UpdatePreview(int currentPage, int totalPage);
  bool CanTurn(int direction) const;

  std::vector<Ref<PreviewItem>> _dots, _shownDots;
  float _lastChangeTime = 0;
};

// Below the pages, in the middle of its place.
ScrollPagingPreview& AddPageDots(Node& parent, const Place& place, ScrollPaging& pages);

}  // namespace gems

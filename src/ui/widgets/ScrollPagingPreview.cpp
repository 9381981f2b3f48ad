/*
 * Shows the state of a paged scroll view as a row of dots and two optional arrows. Each page
 * change reported by the view refreshes the dots, the arrows and the time of the last change.
 * Clicks on dots and arrows go back to the view, whose report then updates the look, so nothing
 * here stores a page of its own.
 */
#include "ui/widgets/ScrollPagingPreview.h"

#include "foundation/util/EngineUtils.h"
#include "platform/app/Clock.h"
#include "platform/canvas/Layout.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Buttons.h"

namespace gems {
namespace {

constexpr float kPause = 4;  // seconds of game time

}  // namespace

void ScrollPagingPreview::OnCreate() {
  // The template itself stays hidden; the dots are made from it.
  previewItem->SetActive(false);
  scrollPaging->onPageChanged.Add(*this, &ScrollPagingPreview::UpdatePreview);
}

void ScrollPagingPreview::UpdatePreview(int currentPage, int totalPage) {
  // Swipes and clicks count too, so the automatic turn waits a full pause after the player's own.
  _lastChangeTime = Clock::Get().Time();
  EngineUtils::CreateObjects<PreviewItem>(
      totalPage, previewItem, *itemParent, _dots, _shownDots, [&](Node& dot) {
        if (!isPreviewClickable) return;
        // Copied into the handler, because the size of `_dots` moves on as more dots are made.
        const int page = static_cast<int>(_dots.size());
        dot.Get<PreviewItem>()->GetButtonComponent().onClick.Add(
            *this, [this, page] { scrollPaging->ChangeCurrentPage(page); });
      });
  // Until a page is shown the current one is -1, which matches no dot, so none is selected.
  for (int i = 0; i < totalPage; ++i) _shownDots[i]->SetSelected(i == currentPage);
  if (leftBtn) leftBtn->SetActive(CanTurn(-1));
  if (rightBtn) rightBtn->SetActive(CanTurn(1));
}

bool ScrollPagingPreview::CanTurn(int direction) const {
  if (canChangePageOnExtremities) return true;
  const int page = scrollPaging->currentPageIndex();
  // Of three pages, page 0 can't turn back and page 2 can't turn on.
  return direction < 0 ? page > 0 : page < scrollPaging->pageCount() - 1;
}

void ScrollPagingPreview::ChangePageButtonClick(int direction) {
  // Next would wrap around at the ends, so the check has to come first.
  if (CanTurn(direction)) scrollPaging->Next(direction);
}

void ScrollPagingPreview::ChangePageAnim() {
  // With a single page there is nothing to turn to. Wrapping here doesn't depend on
  // `canChangePageOnExtremities`, as CanTurn isn't asked.
  if (scrollPaging->pageCount() > 1 && Clock::Get().Time() - _lastChangeTime >= kPause) scrollPaging->Next(1);
}

namespace {

void BuildPageDot(Node& node) {
  // The place for touches is much larger than the visible dot of 20 by 20.
  node.SetPlace(Place::Center({}, {56, 110}));
  node.Add<TouchArea>();
  node.Add<UnseenLook>();
  auto& dot = node.Add<PreviewItem>();
  const auto look = [&](const char* name, auto color) {
    return Ref<Node>(AddBody(node, name, Place::Center({}, {20, 20}), Panel::kPill,
                             [color](const Mood& mood) { return Panel::Layers{{.fill = color(mood)}}; }));
  };
  dot.selected = look("Selected", [](const Mood& mood) { return mood.ink; });
  dot.deselected = look("Deselected", [](const Mood& mood) { return mood.raised; });
}

}  // namespace

ScrollPagingPreview& AddPageDots(Node& parent, const Place& place, ScrollPaging& pages) {
  const BuildScope scope;
  Node& row = parent.AddChild("Dots", place);
  row.Add<RowLayout>();
  auto& preview = row.Add<ScrollPagingPreview>();
  preview.scrollPaging = pages;
  preview.isPreviewClickable = true;
  preview.itemParent = row;
  preview.previewItem = row.Build("Dot", BuildPageDot);
  return preview;
}

}  // namespace gems

/*
 * Leads the player to one selector and waits until its choice changes. Play waits for the machine,
 * then takes one of three ways: an unfolding list is opened by the player in Unfold, a paging
 * selector gets a hand on its plus, a slider a swipe on its handle. The open list is kept in
 * _unfolded, which Fold empties; Play's last wait reads that field, and Stop folds a list that is
 * still open.
 */
#include "tutorial/scripts/ChoiceTutorial.h"

#include <algorithm>

#include "foundation/layout/RectTransformUtils.h"
#include "frame/selection/RewardedPagingSelector.h"
#include "frame/selection/SteppedBoardSelector.h"
#include "frame/selection/UnfoldingSelector.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

Ref<BaseSelector> ChoiceTutorial::Selector() const {
  const SelectionController& selection = *_menu->ControlGroup().selectionController;
  return _type == TutorialType::RiskSelection ? selection.riskSelector : selection.boardSelector;
}

// A single item leaves nothing to choose, and a hidden selector can't be pointed at.
bool ChoiceTutorial::IsNeeded() const {
  const Ref<BaseSelector> selector = Selector();
  return selector && selector->node().activeInHierarchy() && selector->ItemCount() > 1;
}

Routine ChoiceTutorial::Play() {
  co_yield Until([this] { return _menu->Machine().IsReadyToUse(); });
  const Ref<BaseSelector> selector = Selector();
  auto* unfolding = dynamic_cast<UnfoldingSelector*>(selector.get());
  if (unfolding) unfolding->Fold();  // the player may just be looking
  // Taken after folding and before anything is shown: with 2 chosen now, only an index other than
  // 2 counts as a new choice.
  const int before = selector->SelectedIndex();
  if (findChanging) Highlight(findChanging(), false);
  Highlight(selector->node());
  // Where Play is, since nobody plays now. A game without it has an advert below the choice.
  const Ref<Button>& play = _menu->ControlGroup().playButton;
  Explain(play ? WordsPlace{.of = play->node()} : WordsPlace{WordsPlace::Above, selector->node(), 190});
  if (unfolding) {
    co_yield Unfold(*unfolding);
  } else if (auto* paging = dynamic_cast<RewardedPagingSelector*>(selector.get())) {
    Node& plus = paging->plusButton->node();
    PointAt(plus, PointerArgs::On(plus));
  } else if (auto* slider = dynamic_cast<SteppedBoardSelector*>(selector.get())) {
    Node& handle = *slider->slider->handle;
    PointAt(handle, PointerArgs::Along({-10, -10}, {100, 0}, handle));
  }
  // hadList is fixed here, after Unfold. If the list never opened, a missing list must not end the
  // wait at once; if it did, closing it ends the tutorial even with the same choice.
  co_yield Until([this, selector, before, hadList = static_cast<bool>(_unfolded)] {
    const bool isListGone = hadList && !(_unfolded && _unfolded->popover->IsOnScreen());
    return !selector->IsActive() || selector->SelectedIndex() != before || isListGone;
  });
}

void ChoiceTutorial::Explain(const WordsPlace& place) {
  Write(Localized(_textKey), place);
  // Comes after Write, which hides the pictures and lays out the words that Illustrate measures.
  if (pictures) stage().caption->Illustrate(*pictures);
}

void ChoiceTutorial::Stop() {
  TutorialScript::Stop();
  if (stage().background) stage().background->Get<Button>()->onClick.RemoveAll(*this);
  Fold();
}

void ChoiceTutorial::Fold() {
  // The field is emptied before the list is folded, so a second call finds nothing to do.
  if (const auto selector = std::exchange(_unfolded, nullptr)) selector->Fold();
}

// The player opens the list himself, since it covers part of what the choice changes.
Routine ChoiceTutorial::Unfold(UnfoldingSelector& selector) {
  PointAt(selector.node(), PointerArgs::FromAbove(selector.node()));
  co_yield Tapped(selector.node());
  // The wait above may also end without an open list; then Play waits for a changed choice alone.
  if (!selector.popover->IsOnScreen()) co_return;
  _unfolded = selector;
  // Now only the list is lit. Its own shade would make the rest of the screen too dark.
  ClearHighlights();
  Highlight(selector.node());
  selector.popover->background->SetActive(false);
  DimScreen(0.75f);
  // A tap beside the list empties _unfolded through Fold, which Play's last wait takes as the end.
  stage().background->Get<Button>()->onClick.Add(*this, &ChoiceTutorial::Fold);
  if (!_menu->ControlGroup().playButton) Explain({WordsPlace::Above, selector.popover->node()});

  const auto& items = selector.items();
  // Searched from the end: with rewarded items at 2 and 4 of six, 4 is shown; with none, the last
  // item.
  const auto next = std::ranges::find_if(items.rbegin(), items.rend(), [](const Ref<SelectionItem>& item) {
    return item->CurrentState() == ButtonType::Rewarded;
  });
  Node& item = (next == items.rend() ? items.back() : *next)->node();
  RectTransformUtils::ScrollToItem(*selector.scrollRect, item, {.offset = 85, .reverseArrangement = true});
  PointerArgs visit = PointerArgs::On(item);
  visit.type = TutorialPointerType::MoveAndClick;
  PointAt(item, visit);
}

}  // namespace gems

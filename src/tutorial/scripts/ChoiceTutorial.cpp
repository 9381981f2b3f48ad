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

bool ChoiceTutorial::IsNeeded() const {
  const Ref<BaseSelector> selector = Selector();
  return selector && selector->node().activeInHierarchy() && selector->ItemCount() > 1;
}

Routine ChoiceTutorial::Play() {
  co_yield Until([this] { return _menu->Machine().IsReadyToUse(); });
  const Ref<BaseSelector> selector = Selector();
  const int before = selector->SelectedIndex();
  if (findChanging) Highlight(findChanging(), false);
  if (auto* unfolding = dynamic_cast<UnfoldingSelector*>(selector.get())) {
    Show(*unfolding);
  } else if (auto* paging = dynamic_cast<RewardedPagingSelector*>(selector.get())) {
    Show(*paging);
  } else if (auto* slider = dynamic_cast<SteppedBoardSelector*>(selector.get())) {
    Show(*slider);
  } else {
    co_return;
  }
  WriteBelow(LocalizationUtils::GetLocalizedString(_textKey), selector->node());
  const bool isList = static_cast<bool>(_unfolded);
  co_yield Until([this, selector, before, isList] {
    return !selector->IsActive() || selector->SelectedIndex() != before ||
           (isList && !(_unfolded && _unfolded->popover->IsOnScreen()));
  });
}

void ChoiceTutorial::Stop() {
  TutorialScript::Stop();
  if (stage().background) stage().background->Get<Button>()->onClick.RemoveAll(*this);
  Fold();
}

void ChoiceTutorial::Fold() {
  if (const auto selector = std::exchange(_unfolded, nullptr)) selector->Fold();
}

// The list has a shade of its own, which would make the rest of the screen too dark.
void ChoiceTutorial::Show(UnfoldingSelector& selector) {
  _unfolded = selector;
  selector.Unfold();
  selector.popover->background->SetActive(false);
  DimScreen(0.75f);
  stage().background->Get<Button>()->onClick.Add(*this, &ChoiceTutorial::Fold);
  Highlight(selector.node());

  const auto& items = selector.items();
  const auto next = std::ranges::find_if(items.rbegin(), items.rend(), [](const Ref<SelectionItem>& item) {
    return item->CurrentState() == ButtonType::Rewarded;
  });
  Node& item = (next == items.rend() ? items.back() : *next)->node();
  RectTransformUtils::ScrollToItem(*selector.scrollRect, item, {.offset = 85, .reverseArrangement = true});
  PointAt(item, PointerArgs::On(item));
}

void ChoiceTutorial::Show(RewardedPagingSelector& selector) {
  Highlight(selector.node());
  Node& plus = selector.plusButton->node();
  PointAt(plus, PointerArgs::On(plus));
}

void ChoiceTutorial::Show(SteppedBoardSelector& selector) {
  Highlight(selector.node());
  Node& handle = *selector.slider->handle;
  PointAt(handle, PointerArgs::Along({-10, -10}, {100, 0}, handle));
}

}  // namespace gems

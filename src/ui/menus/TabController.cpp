/*
 * Switches tabs by hiding the shown content before showing the wanted one. Clicks, the saved
 * choice and steps back go through ChangeTab into Change, which marks the buttons at once but
 * moves _currentSelectedIndex only after the old content has left. Overlapping changes share one
 * hide, and the newest wins.
 */
#include "ui/menus/TabController.h"

#include "foundation/saving/PrefsUtils.h"
#include "platform/controls/Button.h"

namespace gems {

void TabButton::ChangeState(bool isSelected) {
  for (const auto& object : dependentObjects) object->SetActive(isSelected);
  if (std::exchange(_isSelected, isSelected) == isSelected) return;
  (isSelected ? PlayInAnimationAsync({}) : PlayOutAnimationAsync({})).Forget();
}

void TabController::OnCreate() {
  for (int i = 0; i < std::ssize(buttons); ++i) {
    const auto& button = buttons[i];
    button->Get<Button>()->onClick.Add(*this, [this, i] { ChangeTab(i); });
    button->ChangeState(false);
  }
}

void TabController::OnEnable() {
  if (activateLastTabByDefault && LastSelectedIndex() >= 0) ChangeTab(LastSelectedIndex());
}

void TabController::OnDisable() {
  if (!lastIndexKey.empty()) PrefsUtils::SetValue(lastIndexKey, _currentSelectedIndex);
}

int TabController::LastSelectedIndex() const {
  return lastIndexKey.empty() ? defaultIndex : PrefsUtils::GetValue(lastIndexKey, defaultIndex);
}

void TabController::ChangeTab(int index, MenuParam param) {
  // Compared with the wanted tab, not the shown one, so a second tap during the change does
  // nothing.
  if (index != _wantedIndex) ForceChangeTab(index, std::move(param));
}

void TabController::ReturnPreviousTab() {
  if (_currentSelectedIndex > 0) ChangeTab(_currentSelectedIndex - 1);
}

Task<> TabController::Change(int index, MenuParam param) {
  const Ref<TabButton> next = buttons.at(index);
  _wantedIndex = index;
  const int change = ++_changes;
  for (const auto& button : buttons) button->ChangeState(button == next);

  // Who taps quickly through the tabs sees the old content leave once, and only the last one come.
  if (_currentSelectedIndex >= 0 && _hiding.completed()) {
    _hiding = buttons[_currentSelectedIndex]->tab->Hide();
  }
  if (_hiding) co_await _hiding;
  // When changes 4 and 5 wait for the same hide, 4 finds _changes at 5 and stops; only 5 shows its
  // tab.
  if (destroyed() || change != _changes) co_return;

  next->tab->Show(param);
  _currentSelectedIndex = index;
  TabIndexChange(index);
}

}  // namespace gems

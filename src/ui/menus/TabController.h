#pragma once

#include <string>
#include <vector>

#include "platform/objects/Delegate.h"
#include "ui/menus/UserInterface.h"

namespace gems {

// The content of a tab.
class BaseTab : public UserInterface {};

// On the node of a button. Its in-animation plays when the tab is selected, the other one when it no longer
// is.
class TabButton : public BaseAnimatable {
 public:
  Ref<BaseTab> tab;
  std::vector<Ref<Node>> dependentObjects;  // active while it is selected

  virtual void ChangeState(bool isSelected);

 private:
  bool _isSelected = false;
};

// Switches between contents, of which one is seen at a time: the old one leaves before the new one comes.
class TabController : public Component {
 public:
  std::vector<Ref<TabButton>> buttons;
  // Where the player's choice is kept. Empty: it is the default again each time the tabs come up.
  std::string lastIndexKey;
  int defaultIndex = 0;
  bool activateLastTabByDefault = true;

  Delegate<int> TabIndexChange;

  // -1 before the first one has come up.
  int CurrentSelectedIndex() const { return _currentSelectedIndex; }
  int LastSelectedIndex() const;

  void ChangeTab(int index, MenuParam param = {});
  // Shows it anew if it is there already.
  void ForceChangeTab(int index, MenuParam param = {}) { Change(index, std::move(param)).Forget(); }
  void ReturnPreviousTab();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Task<> Change(int index, MenuParam param);

  int _currentSelectedIndex = -1;
  int _wantedIndex = -1;
  int _changes = 0;
  Task<bool> _hiding;
};

}  // namespace gems

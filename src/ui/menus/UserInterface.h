#pragma once

#include "ui/animations/BaseAnimatable.h"
#include "ui/menus/MenuParam.h"

namespace gems {

// Something that is shown and hidden as a whole: a screen, a tab, a tooltip. Fill and listen in the show
// hooks, let go in the hide hooks; an override calls the base first.
class UserInterface : public BaseAnimatable {
 public:
  virtual void OnBeforeShow(const MenuParam& /*param*/) {}
  // Active, and about to animate in.
  virtual void OnAfterShow(const MenuParam& /*param*/) {}
  virtual void OnAfterInAnimation(const MenuParam& /*param*/) {}
  // Still there, and about to animate out.
  virtual void OnBeforeHide() {}
  virtual void OnAfterHide() {}

  bool IsShowing() const { return node().active(); }
  // Still in view, but it reacts to no finger any more.
  bool IsLeaving() const { return _isLeaving; }

  // True when it did. It doesn't wait for the in-animation.
  bool Show(const MenuParam& param = {}, const CancellationToken& token = {});
  // True when it did, once the out-animation has ended.
  Task<bool> Hide(bool immediate = false, CancellationToken token = {});
  // For panels that nobody else manages. A menu that is closed like this would stay on the menu stack.
  void HideButtonClicked() { Hide().Forget(); }

 private:
  Task<> PlayIn(MenuParam param, CancellationToken token);
  void SetLeaving(bool isLeaving);

  int _showings = 0;
  bool _isLeaving = false;
  CancellationSource _coming;
};

}  // namespace gems

#include "ui/menus/UserInterface.h"

namespace gems {

bool UserInterface::Show(const MenuParam& param, const CancellationToken& token) {
  if (token.cancelled() || IsShowing()) return false;
  return Guarded(typeid(*this), "::Show", [&] {
    ++_showings;
    OnBeforeShow(param);
    node().SetActive(true);
    OnAfterShow(param);
    PlayIn(param, token).Forget();
  });
}

Task<> UserInterface::PlayIn(MenuParam param, CancellationToken token) {
  const int showing = _showings;
  co_await PlayInAnimationAsync(token);
  // The player may have closed it meanwhile, and opened it again.
  if (!destroyed() && IsShowing() && showing == _showings) OnAfterInAnimation(param);
}

Task<bool> UserInterface::Hide(bool immediate, CancellationToken token) {
  if (token.cancelled() || !IsShowing()) co_return false;
  const int showing = _showings;
  try {
    OnBeforeHide();
    if (!immediate) co_await PlayOutAnimationAsync(token);
    if (destroyed() || !IsShowing() || showing != _showings) co_return false;
    node().SetActive(false);
    OnAfterHide();
    co_return true;
  } catch (...) {
    LogCurrentException(TypeName(typeid(*this)) + "::Hide");
  }
  co_return false;
}

}  // namespace gems

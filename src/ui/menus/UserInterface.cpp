/*
 * Takes a screen through its hooks and animations. Show returns without waiting for PlayIn; Hide
 * cancels that, animates out and then switches the node off. An active node counts as showing,
 * even while it leaves.
 */
#include "ui/menus/UserInterface.h"

#include "platform/canvas/Graphic.h"

namespace gems {

bool UserInterface::Show(const MenuParam& param, const CancellationToken& token) {
  if (token.cancelled() || IsShowing()) return false;
  return Guarded(typeid(*this), "::Show", [&] {
    ++_showings;
    SetLeaving(false);
    _coming = CancellationSource::Linked(token);
    OnBeforeShow(param);
    node().SetActive(true);
    {
      // What OnAfterShow listens to in this scope belongs to the showing, and Hide ends it with
      // EndHearing.
      const Hearing hearing(*this, While::Shown);
      OnAfterShow(param);
    }
    PlayIn(param, _coming.token()).Forget();
  });
}

Task<> UserInterface::PlayIn(MenuParam param, CancellationToken token) {
  co_await PlayInAnimationAsync(token);
  token.ThrowIfCancelled();
  if (!destroyed() && IsShowing()) OnAfterInAnimation(param);
}

// Groups are asked when a touch ends, so a second finger that is already down presses nothing, either.
void UserInterface::SetLeaving(bool isLeaving) {
  _isLeaving = isLeaving;
  node().GetOrAdd<CanvasGroup>().interactable = !isLeaving;
}

Task<bool> UserInterface::Hide(bool immediate, CancellationToken token) {
  if (token.cancelled() || !IsShowing()) co_return false;
  const int showing = _showings;
  try {
    SetLeaving(true);
    _coming.Cancel();  // it leaves from where it has come to
    EndHearing(While::Shown);
    OnBeforeHide();
    if (!immediate) co_await PlayOutAnimationAsync(token);
    // Another Hide may have ended first, or the node was shown anew: if _showings went from 3 to
    // 4, this call must leave the new showing alone.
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

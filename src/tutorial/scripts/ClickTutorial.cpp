/*
 * Lights the buttons that findButtons names, puts the words and a hand at the first of them, and
 * waits for a tap.
 */
#include "tutorial/scripts/ClickTutorial.h"

#include <algorithm>

namespace gems {

bool ClickTutorial::IsNeeded() const {
  return std::ranges::any_of(findButtons(),
                             [](const Ref<Node>& button) { return button && button->activeInHierarchy(); });
}

Routine ClickTutorial::Play() {
  const std::vector<Ref<Node>> buttons = findButtons();
  Highlight(alsoLit, false);
  Highlight(buttons);
  // The list may hold several buttons, but its first one alone decides how the hand stands.
  PointAt(buttons, isPointedAtFromAbove ? PointerArgs::FromAbove(*buttons.front())
                                        : PointerArgs::On(*buttons.front()));
  if (wordsAt) {
    Write(words(), *wordsAt);
  } else {
    Say(words(), *buttons.front());
  }
  co_yield buttons.size() == 1 ? Tapped(buttons.front()) : AnyTapped(buttons);
}

}  // namespace gems

#include "tutorial/scripts/ClickTutorial.h"

namespace gems {

Routine ClickTutorial::Play() {
  const std::vector<Ref<Node>> buttons = findButtons();
  if (buttons.empty()) co_return;
  for (const Ref<Node>& lit : alsoLit) Highlight(*lit, false);
  for (const Ref<Node>& button : buttons) Highlight(*button);
  PointAt(buttons, PointerArgs::On(*buttons.front()));
  Say(words(), *buttons.front());
  co_yield Tapped(buttons);
}

}  // namespace gems

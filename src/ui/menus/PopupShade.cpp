/*
 * Fades one dark panel towards the opacity last asked for, and keeps touches from what lies below
 * while it is wanted or held.
 */
#include "ui/menus/PopupShade.h"

#include "platform/app/Clock.h"
#include "platform/canvas/Canvas.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Frames.h"

namespace gems {

void PopupShade::Darken(float opacity) {
  // The menu manager asks in every late update; an unchanged goal must not restart the fade.
  if (_wanted == opacity) return;
  const bool leaves = opacity < _wanted;
  _wanted = opacity;
  _change.Kill();
  _change = Tween::Fade(dark, opacity, leaves ? Pace::Leave : Pace::Enter).Unscaled();
}

void PopupShade::HoldTouches(Seconds time) {
  // A shorter hold can't cut a longer one: held until 5.4, a call at 5.0 for 0.1 leaves 5.4.
  _heldUntil = std::max(_heldUntil, Clock::Get().ExactUnscaledTime() + time.count());
}

void PopupShade::OnUpdate() {
  dark->touchable = _wanted > 0 || Clock::Get().ExactUnscaledTime() < _heldUntil;
  dark->SetEnabled(dark->touchable || dark->color.a > 0);
}

PopupShade& AddPopupShade(Node& parent) {
  const BuildScope scope;
  Node& node = parent.AddChild("Shade", Stretch::All(-kBeyond));
  node.Add<Canvas>("Popup", -1);
  auto& shade = node.Add<PopupShade>();
  shade.dark = Dress(node, 0, [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss}}; });
  shade.dark->color.a = 0;
  return shade;
}

}  // namespace gems

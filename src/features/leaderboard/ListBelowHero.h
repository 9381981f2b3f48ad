#pragma once

#include "ui/theme/Frames.h"

namespace gems {

// A list under something that shines. Where it is cut off at the top lies a soft shadow, since the straight
// edge of the usual one would be seen in that light.
inline ScrollParts ListBelowHero(Node& parent, const Stretch& place) {
  const ScrollParts list = ScrollFrame(parent, place);
  Panel& fade = *list.fadeTop.Get<Panel>();
  Dress(fade.node(), [&fade](const Mood& mood) {
    const Stretch edge{.left = -200, .bottom = 40, .right = -200, .top = -20};
    fade.layers = {{.kind = Panel::Soft, .fill = mood.abyss.WithAlpha(0.9f), .inset = edge, .blur = 64}};
  });
  return list;
}

}  // namespace gems

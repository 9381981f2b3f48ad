#pragma once

#include "ui/animations/PerfectTextAnim.h"
#include "ui/theme/Lettering.h"

namespace gems {

// "−20" over what the player looks at, for a menu's `lostStake`.
inline PerfectTextAnim& AddLostStake(Node& parent, const Place& place, float size = 150) {
  Node& node = parent.AddChild("LostStake", place);
  auto& stake = node.Add<PerfectTextAnim>();
  stake.text =
      Label(node, Place::Center({}, {900, 170}), "", Type::Win.Sized(size).Toned(Tone::Lost).Outlined(7));
  stake.holdDuration = 0.85s;
  return stake;
}

}  // namespace gems

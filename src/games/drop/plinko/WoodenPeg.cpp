/*
 * Builds a wooden peg from a shadow and a knob, and shakes both when something hits it, along the
 * direction of the touch.
 */
#include "games/drop/plinko/WoodenPeg.h"

#include "platform/tween/Tween.h"
#include "ui/theme/Blocks.h"

namespace gems {

void WoodenPeg::AnimateCollision(const Touching& touching) {
  const Vec2 blow = touching.normal;
  const Punch punch{.vibrato = Random::Default().Whole(2, 9), .elasticity = 0.4f};
  // Punches still under way are brought to their end first, so that quick hits in a row start from
  // rest and don't push the parts further and further off.
  CompleteTweens(knob);
  CompleteTweens(shadow);
  Tween::PunchPosition(knob, blow * 7, 0.2s, punch);
  Tween::PunchRotation(shadow, Vec3{100 * blow.x, 100 * blow.y, 0}, 0.2s, punch);
}

void BuildWoodenPeg(Node& node) {
  auto& peg = node.Add<WoodenPeg>();
  BuildPegBody(peg);
  const auto disc = [&](std::string name, const Stretch& place, Panel::Layers layers) -> Node& {
    Node& part = node.AddChild(std::move(name), place);
    part.Add<Panel>(Panel::kPill, std::move(layers)).touchable = false;
    return part;
  };
  // The shadow is added before the knob so that it lies beneath it.
  peg.shadow = disc("Shadow", {3, -5, -3, 5}, {{.fill = Color::Black().WithAlpha(0.45f)}});
  peg.knob = disc("Knob", {},
                  {{.fill = {Color::Hex(0x7A4320), Color::Hex(0xC98A4B)}},
                   {.fill = {Color::Hex(0xE0AC6C), Color::Hex(0xA9682F)}, .inset = Stretch::All(3)}});
}

}  // namespace gems
